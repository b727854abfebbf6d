#include "online/OnlineGame.h"

#include "Places.h"

OnlineGame::OnlineGame(const std::filesystem::path& user, const How& how)
    : stage({.width = how.width, .height = how.height, .hidden = true}),
      hand(stage, how.frameSeconds),
      server({.content = BuildDir() + "/content", .accounts = user / "server"}),
      game({.content = BuildDir() + "/content",
            .user = user,
            .silent = true,
            .locale = how.language,
            .server = server.Host(),
            .trusted = server.Certificate(),
            .testAnswers = how.answers},
           {.playsAtOnce = true, .hasTutorial = how.hasTutorial}) {}
