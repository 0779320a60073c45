console.log("geography written");
