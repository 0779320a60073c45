import type { Locale } from "../../i18n";

/** What the preset signals say in each language, in the order of `PRESET_SIGNALS`. */
// biome-ignore format: a language a line
export const SIGNAL_WORDS: Readonly<Record<Locale, readonly string[]>> = {
  ar: ["مرحبًا", "مساعدة هنا", "إمدادات", "جاهز", "انتظر", "شكرًا", "أحسنت", "استراحة", "المسار", "أرني كيف"],
  bn: ["হ্যালো", "এখানে সাহায্য", "সরঞ্জাম", "প্রস্তুত", "অপেক্ষা", "ধন্যবাদ", "দারুণ", "বিরতি", "পথ", "দেখিয়ে দিন"],
  de: ["Hallo", "Hilfe hier", "Vorräte", "Bereit", "Warten", "Danke", "Gut gemacht", "Pause", "Route", "Zeig mir wie"],
  en: ["Hello", "Help here", "Supplies", "Ready", "Wait", "Thanks", "Well done", "Break", "Route", "Show how"],
  es: ["Hola", "Ayuda aquí", "Suministros", "Listo", "Espera", "Gracias", "Bien hecho", "Pausa", "Ruta", "Enséñame"],
  fr: ["Bonjour", "Aide ici", "Fournitures", "Prêt", "Attendre", "Merci", "Bravo", "Pause", "Itinéraire", "Montre-moi"],
  hi: ["नमस्ते", "यहाँ मदद", "सामग्री", "तैयार", "रुको", "धन्यवाद", "शाबाश", "विश्राम", "रास्ता", "मुझे दिखाओ"],
  id: ["Halo", "Bantu di sini", "Persediaan", "Siap", "Tunggu", "Terima kasih", "Bagus", "Istirahat", "Rute", "Tunjukkan"],
  it: ["Ciao", "Aiuto qui", "Scorte", "Pronti", "Aspetta", "Grazie", "Ben fatto", "Pausa", "Percorso", "Mostrami"],
  ja: ["こんにちは", "助けて", "物資", "準備完了", "待って", "ありがとう", "お見事", "休憩", "ルート", "やり方を教えて"],
  mr: ["नमस्कार", "इथे मदत", "साहित्य", "तयार", "थांबा", "धन्यवाद", "छान केले", "विश्रांती", "मार्ग", "मला दाखवा"],
  nl: ["Hallo", "Hulp hier", "Voorraad", "Klaar", "Wacht", "Bedankt", "Goed gedaan", "Pauze", "Route", "Laat zien hoe"],
  pcm: ["Hello", "Help here", "Supplies", "Ready", "Wait", "Thank you", "You do well", "Rest small", "Road", "Show me how"],
  pl: ["Cześć", "Pomoc tutaj", "Zapasy", "Gotowe", "Poczekaj", "Dzięki", "Brawo", "Przerwa", "Trasa", "Pokaż jak"],
  pt: ["Olá", "Ajuda aqui", "Suprimentos", "Pronto", "Espera", "Obrigado", "Muito bem", "Pausa", "Rota", "Mostre como"],
  ro: ["Salut", "Ajutor aici", "Provizii", "Gata", "Așteaptă", "Mulțumesc", "Bravo", "Pauză", "Traseu", "Arată-mi cum"],
  sr: ["Zdravo", "Pomoć ovde", "Zalihe", "Spremni", "Sačekaj", "Hvala", "Bravo", "Pauza", "Ruta", "Pokaži mi kako"],
  tr: ["Merhaba", "Buraya yardım", "Malzeme", "Hazır", "Bekle", "Teşekkürler", "Aferin", "Mola", "Rota", "Nasıl yapıldığını göster"],
  uk: ["Привіт", "Допомога тут", "Припаси", "Готово", "Зачекай", "Дякую", "Молодець", "Перерва", "Маршрут", "Покажи як"],
  ur: ["سلام", "یہاں مدد", "سامان", "تیار", "رکو", "شکریہ", "شاباش", "وقفہ", "راستہ", "دکھائیں کیسے"],
  vi: ["Xin chào", "Giúp ở đây", "Tiếp tế", "Sẵn sàng", "Chờ", "Cảm ơn", "Làm tốt lắm", "Nghỉ", "Lộ trình", "Chỉ tôi cách làm"],
  "zh-Hans": ["你好", "这里需要帮助", "补给", "准备好了", "等一等", "谢谢", "干得好", "休息", "路线", "给我示范"],
};
