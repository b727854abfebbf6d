/*
 * Lets two players dress up and checks that each sees the other as he chose to look. ShowFaces
 * gives both roles to `Play` with the two faces swapped; Meet puts on the first, waits until it
 * has been exchanged and then looks for the second in the world's ranking. The games have only the
 * server between them, so the ranking is also what makes one wait for the other.
 */
#include <algorithm>

#include "engine/canvas/Picture.h"
#include "game/player/Player.h"
#include "game/player/resources/MoneyController.h"
#include "together/TwoPlayers.h"

namespace together {

namespace {

using engine::Hand;

// The two halves belong together: the buttons have to get just the picture and frame named above
// them, because one player taps the buttons and the other compares the names.
struct Face {
    const char *name, *picture, *frame;       // as they are called in their atlases
    const char *pictureButton, *frameButton;  // what gets them
};
constexpr Face Tom{"Old Tom", "ava_6", "frame_2", "PicturesPage/1/Choose", "FramesPage/2/Buy"},
    Ada{"Ада", "ava_7", "frame_3", "PicturesPage/Buy", "FramesPage/3/Buy"};

void Choose(Game& game, const char* page, const char* button) {
    game.Tap("ProfileWindow/Face");
    game.Tap(page);
    game.Tap(button);
    // The window closes by itself after a choice. PutOn calls this twice, and the second call
    // begins in ProfileWindow again.
    game.Await([] { return !Hand::Find("FramesWindow"); });
}

void PutOn(Game& game, const Face& face) {
    game.Tap("ProfilePanelVertical/Face");
    game.Tap("ProfileWindow/Edit");
    // Typing adds to the name that is there, so it is deleted first, up to 16 letters of it.
    for (int i = 0; i < 16; ++i) game.hand.Strike(engine::Key::Backspace);
    game.hand.Type(face.name);
    game.hand.Strike(engine::Key::Enter);
    Choose(game, "FramesWindow/Pictures", face.pictureButton);
    Choose(game, "FramesWindow/Frames", face.frameButton);
    game.Pass(1);
    game.Shoot("has a face");
    game.Tap("ProfileWindow/Close");
}

// False as long as the profile isn't open, so that it can be asked again and again while waiting
// for the window and its pictures.
bool IsSeen(const char* part, const char* sprite) {
    const engine::Object* found = Hand::Find(std::string("OtherPlayerProfileWindow/Portrait/") + part);
    return found && found->Get<engine::Picture>()->Sprite()->name == sprite;
}

void Meet(Game& game, const Face& own, const Face& other) {
    game::player::Player& player = *game::player::Player::Instance();
    player.SetLevel(50, 3);  // both lead the rankings
    // Before PutOn, which buys the frame.
    player.Money()->ChangeMoneyDatas(1, 300);
    PutOn(game, own);
    game.AwaitExchange();
    game.AwaitRanking(Game::Rankings::Board::PlayersWorld, [&](const auto& players) {
        return std::ranges::count(players, other.name, &Game::Rankings::Entry::name) > 0;
    });
    game.Tap("Best");
    game.Tap("TopPanel/Players");  // another tab may have been looked at last
    game.TapText(other.name);
    game.Await([&] { return IsSeen("Picture", other.picture) && IsSeen("Frame", other.frame); });
    game.Pass(1);
    // This title is also the one at which ShootBoth ends the album. The second process leaves
    // without running that album's destructor, so with another title here its sheet would be
    // missing.
    game.Shoot("sees the other's");
}

}  // namespace

void ShowFaces(const std::filesystem::path& folder, const OnStage& onStage, const char* language) {
    Play({.first = {"Tom", [](Game& game) { Meet(game, Tom, Ada); }},
          .second = {"Ada", [](Game& game) { Meet(game, Ada, Tom); }}},
         folder, onStage, language);
}

}  // namespace together
