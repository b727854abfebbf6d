/*
 * Compares what is drawn on the board with the match-3 model. The parameterized suite replays
 * recorded rounds action by action and turns what is seen about a cell into a text, which must go
 * with one and the same model letter throughout the round. The other tests bring single elements
 * or tiles to a chosen moment, such as amid a walk, a flight or an undo, and look at engine
 * objects by name, place and scale. How much time passes before a look is therefore part of what
 * they test.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <cctype>
#include <cmath>

#include "Places.h"
#include "bot/Elements.h"
#include "bot/RecordedRound.h"
#include "game/match3scene/ILevelHud.h"
#include "game/match3scene/LevelOnScreen.h"
#include "game/match3scene/gfx/M3Gfx.h"
#include "game/match3scene/mechs/simpletile/SimpleTileMechView.h"
#include "match3/TestLevel.h"
#include "match3/mechs/generator/GeneratorMech.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/hit/Hit.h"
#include "match3/mechs/hit/HitMech.h"
#include "match3/mechs/input/InputActions.h"
#include "match3/mechs/mouse/MouseMech.h"
#include "match3/mechs/mummy/MummyMech.h"
#include "match3/mechs/shuffle/ShuffleMech.h"

// Each element is played as match3/rounds/ has it, in every recorded round whose level is small and has one. What is
// seen is told by names alone: of the element's templates, which begin with its own, and of their pictures. So a new
// element needs nothing here.
namespace {

using namespace game::match3scene;

const std::filesystem::path Rounds = SourceDir() + "/tests/match3/rounds";

std::vector<std::string> RoundsWithElements() {
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(Rounds))
        if (file.path().stem().string().starts_with("sample_")) names.push_back(file.path().stem());
    // A directory is listed in no certain order, so the names are sorted to keep the order of the
    // tests the same everywhere. A name has no extension: sample_dirt.txt gives "sample_dirt",
    // which serves as the test's name and, with ".txt" added again, as its path.
    std::ranges::sort(names);
    return names;
}

// "timer-bomb": "TimerBomb_"
std::string PrefixOf(const std::string& element) {
    std::string prefix;
    for (size_t i = 0; i < element.size(); ++i) {
        if (element[i] == '-') continue;
        const bool begins = i == 0 || element[i - 1] == '-';
        prefix += begins ? static_cast<char>(std::toupper(element[i])) : element[i];
    }
    // The underscore ends the name, so that "Mouse_" doesn't also take in an element whose longer
    // name merely begins with Mouse.
    return prefix + '_';
}

// Goes down the tree and leaves out whatever hangs below an inactive object. It stops at a match,
// so the parts of a found object aren't listed as objects of their own.
void Collect(const engine::Object& object, const std::string& prefix, std::vector<const engine::Object*>& found) {
    if (!object.ActiveSelf()) return;
    if (object.name.starts_with(prefix)) return found.push_back(&object);
    for (const engine::Object* child : object.Children()) Collect(*child, prefix, found);
}

// All that stands about a cell, and where.
std::string LookOf(const match3::GridCell& cell, const std::vector<const engine::Object*>& objects) {
    std::vector<std::string> things;
    const engine::Vec2 middle = BoardView::GetCenterPosition(cell).xy();
    for (const engine::Object* object : objects) {
        // Places are taken from the cell's middle and rounded to tenths, so the same thing reads
        // alike in every cell and small float errors don't count: an offset of 0.26 becomes 3.
        const engine::Vec2 offset = object->transform.WorldPosition().xy() - middle;
        std::string thing =
            fmt::format("{} at {} {}", object->name, std::lround(offset.x * 10), std::lround(offset.y * 10));
        // The margin of 0.01 lets a thing that stands right on an edge belong to the cells on both
        // sides.
        bool isHere = std::max(std::abs(offset.x), std::abs(offset.y)) < BoardView::CELL_HALF_SIZE + 0.01f;
        for (const auto* shown : object->GetAllInChildren<engine::Renderer>()) {
            if (!shown->object.Active()) continue;
            // A large element has its own place in one cell but covers others too, so it also
            // counts wherever one of its active renderers covers the cell's middle.
            isHere |= shown->WorldBounds().Contains(middle);
            // Names of pictures and written texts are part of the look, so states that differ only
            // in a picture or a number are told apart.
            if (auto* picture = dynamic_cast<const engine::SpriteRenderer*>(shown))
                thing += " " + picture->Sprite()->name;
            if (auto* text = dynamic_cast<const engine::TextRenderer*>(shown)) thing += " " + text->Text();
        }
        if (isHere) things.push_back(thing);
    }
    // Sorted, since the order of the children in the tree says nothing about what is seen. If
    // nothing is here the look is an empty text.
    std::ranges::sort(things);
    std::string look;
    for (const std::string& thing : things) look += thing + "; ";
    return look;
}

// Each portal has a letter of its own, and rotators show their last turns as nothing.
char KindOf(const std::string& element, char letter) {
    // The case is kept and the letter dropped: 'C' becomes 'A' and 'c' becomes 'a', while '.'
    // remains an empty cell.
    if (element == "portal" && letter != '.') return std::isupper(letter) ? 'A' : 'a';
    return element == "rotator" && letter != '.' ? 'x' : letter;
}

// The order of the bases matters: RecordedRound must come before TestGame, whose arguments are the
// level and the seed that it has read.
struct ElementsOnScreen : testing::TestWithParam<std::string>, RecordedRound, TestGame {
    ElementsOnScreen()
        : RecordedRound(Rounds / (GetParam() + ".txt")), TestGame({.text = level, .seed = replay.randomSeed}) {}

    void RestAndFade() {
        Rest();
        Pass(2.5f);  // what has blown up has gone
    }

    void Do(const std::shared_ptr<match3::BaseInputAction>& action) {
        ASSERT_TRUE(Round().TryTriggerInputAction(action));
        RestAndFade();
        if (!IsAsked()) ExpectElementsAsTheModelHasThem();
    }

    // An element would end the round, and the answer is the next action.
    bool IsAsked() { return !Api().SystemIsStable() && !Api().GoalMech->TestAllRoundGoalsCompleted(); }

    // The model's letters and what is seen belong together, always in the same way.
    void ExpectElementsAsTheModelHasThem() {
        for (const auto& [element, rows] : Elements(Round().MechApi()).Draw()) {
            std::vector<const engine::Object*> objects;
            // The search begins at the parent of the tile layer, so it finds the element on
            // whichever board layer it is drawn.
            Collect(*Match3Scene::Instance()->boardLayers.tile->Parent(), PrefixOf(element), objects);
            for (size_t row = 0; row < rows.size(); ++row) {
                for (size_t col = 0; col < rows[row].size(); ++col) {
                    const match3::GridCell cell(static_cast<int>(row), static_cast<int>(col));
                    const std::string look = LookOf(cell, objects);
                    const char letter = KindOf(element, rows[row][col]);
                    // emplace() stores the letter only for a look not met before and otherwise
                    // returns the one already there. If a look came first with '1', it must stand
                    // for '1' in every later cell and after every later action. One letter may
                    // have several looks, but one look can't have two letters.
                    const char before = _letters[element].emplace(look, letter).first->second;
                    EXPECT_EQ(letter, before) << element << " at " << cell.ToString() << ": " << look;
                }
            }
            // A cell where nothing is seen must be an empty one in the model, so an element that
            // isn't drawn fails here. operator[] gives a zero character if no such cell was met,
            // so each element must leave at least one cell free.
            EXPECT_EQ(_letters[element][""], '.');
        }
    }

    // Kept for the whole test, so that later boards, also those after the undo, are measured by
    // the looks of the first.
    std::map<std::string, std::map<std::string, char>> _letters;  // of each look of each element
};

TEST_P(ElementsOnScreen, AreSeenAsTheModelHasThem) {
    RunUntil([this] { return game.IsPlaying(); });
    // What was logged while the game started is dropped, and the check at the end covers only the
    // round itself.
    log.clear();
    RestAndFade();
    ExpectElementsAsTheModelHasThem();
    // A copy of the generator's state before the first action, so that the same random numbers can
    // come again after the undo.
    const match3::M3Randomizer random = Api().Random();
    const auto& actions = replay.inputActionLogItems;
    size_t next = 0;
    Do(actions[next++].action);
    // Unless the first action has opened a question or won the round, it is undone and the
    // recording is played again from action 0. The undo thus has to bring back a board that looks
    // right and plays on as recorded. Otherwise the loop below goes on with action 1.
    if (!IsAsked() && !Api().GoalMech->TestAllRoundGoalsCompleted()) {
        Do(std::make_shared<match3::PlainAction>(match3::InputActionId::RevertTurnBoost));
        Api().Random() = random;  // an undo doesn't, and the rest is recorded
        next = 0;
    }
    while (next < actions.size()) Do(actions[next++].action);
    // After a win the round has more to show, and the board is cleared only once the closing
    // window is there.
    if (Api().GoalMech->TestAllRoundGoalsCompleted())
        RunUntil([] { return engine::Hand::Find("LevelCompleteWindow") != nullptr; });
    Pass(2.5f);
    ClearBoard();
    EXPECT_EQ(ILevelHud::Instance()->LowerUiLayer().Children().size(), 0);
    EXPECT_THAT(log, testing::Each(testing::StartsWith("I")));
}
INSTANTIATE_TEST_SUITE_P(Recorded, ElementsOnScreen, testing::ValuesIn(RoundsWithElements()),
                         [](const auto& info) { return info.param; });

// Both lists name the same number twice, for which only one view may be made.
struct NamedTwice : LevelOnScreen {
    NamedTwice()
        : LevelOnScreen(TestLevel("123\n456", {LevelBlock("sand", 1, R"({"generators":[0,0]})"),
                                               LevelBlock("chameleon", 1, R"({"cells":[1,1]})")})) {}
};

// A second view in a cell would be left on its layer after the round has given back its own, and
// ClearBoard() accepts no leftovers.
TEST_F(NamedTwice, ElementsStandOnceInTheirCells) { ClearBoard(); }

struct ChameleonsOnScreen : SampleOnScreen {
    ChameleonsOnScreen() : SampleOnScreen("chameleon") {}
};

TEST_F(ChameleonsOnScreen, ShowTheNewColourInTheMiddleOfTheChange) {
    const match3::Tile* tile = Api().GetBoardCell({1, 1})->fixedTile;
    const auto& shown =
        *TilesView::Instance()->GetTileViewByModel(tile)->Display().GetInChildren<engine::SpriteRenderer>();
    const int colorId = tile->ColorId;
    const auto before = shown.Sprite();
    PassTurn();
    // The model takes the new colour first and the picture follows: it is still the old one 0.2
    // seconds later and the new one after 0.4.
    RunUntil([&] { return tile->ColorId != colorId; });
    Pass(0.2f);
    EXPECT_EQ(shown.Sprite(), before);
    Pass(0.2f);
    EXPECT_NE(shown.Sprite(), before);
}

struct MiceOnScreen : SampleOnScreen {
    MiceOnScreen() : SampleOnScreen("mouse") {
        // Steps of 0.01 seconds catch a mouse close to the start of its walk. Whenever the board
        // is at rest another move is played, until one sets a mouse walking. The loop passes one
        // more step after finding it.
        for (; !mouse; Pass(0.01f)) {
            if (Api().SystemIsStable()) PlayBestMove();
            for (const auto& each : Round().FindMech<match3::MouseMech>()->mouses())
                if (each->isMoving) mouse = each;
        }
    }
    // Looks for the mouse by name and by the row of the cell it goes to, which works because it
    // walks along that row. The middle of column 2 lies at 2.5 cells, hence the half that is taken
    // off. It throws if no mouse is there, which a test below relies on.
    float ColumnSeen() const {
        for (const engine::Object* object : Match3Scene::Instance()->boardLayers.cover->Children()) {
            const engine::Vec3 place = object->transform.Position();
            if (object->name == "Mouse_Element" && place.y == BoardView::GetCenterPosition(mouse->stayCell->Pos()).y)
                return place.x / BoardView::CELL_SIZE - 0.5f;
        }
        throw std::logic_error("it isn't seen");
    }
    std::shared_ptr<match3::Mouse> mouse;  // the first that walks
};

TEST_F(MiceOnScreen, WalkEvenlyToWhereTheyStay) {
    const float start = ColumnSeen();
    // The mouse must go two columns a second, so half a column in 0.25 seconds. The time runs one
    // frame ahead of the first look, which makes about 0.033 of a column and stays within the
    // tolerance of 0.04.
    for (float time = 1 / 60.f; mouse->isMoving; time += 1 / 60.f) {
        EXPECT_NEAR(ColumnSeen(), start + time * 2, 0.04f);
        stage.Run(1 / 60.f);
    }
    EXPECT_EQ(ColumnSeen(), mouse->stayCell->Pos().col);
}

TEST_F(MiceOnScreen, LeaveNothingBehindIfTheLevelIsLeftMeanwhile) {
    Pass(0.1f);
    // The round is cleared 0.1 seconds into the walk. The mouse must be gone at once, and
    // LeaveLevel() then lets two more seconds pass, in which nothing of the walk may turn up
    // again.
    Match3Scene::Instance()->RoundView().Clear();
    EXPECT_THROW(ColumnSeen(), std::logic_error);
    LeaveLevel();
}

struct MummyOnScreen : LevelOnScreen {
    // The default of 1.7 seconds stops before the chains have come, so the first test can see the
    // mummy both without and with them.
    explicit MummyOnScreen(const std::string& level = TestLevel("1v1\n122\n3.4\n3.4\n5.6",
                                                                {LevelBlock("mummy", 6, R"({"mummies":[0]})")}))
        : LevelOnScreen(level, 1.7f) {}
    // Hits the cells left and right of four rows, from the one above the head to the second below
    // it, which makes eight blows: for a head at (1, 1) from (0, 0) to (3, 2). It rests before
    // each blow but not after the last, so on return the mummy is only just being freed. Tests
    // that need it at rest must wait themselves.
    void BreakChains() {
        for (int row = -1; row <= 2; ++row)
            for (int side : {-1, 1}) {
                Rest();
                ASSERT_TRUE(Round().TryTriggerInputAction(std::make_shared<match3::CellAction>(
                    match3::InputActionId::DbgHit, GridCell{head.row + row, head.col + side})));
            }
    }
    // Counts whatever hangs on the body, so the rope counts as well. Without a body the answer is
    // 0.
    static size_t ChainsSeen() {
        const engine::Object* body = Match3Scene::Instance()->boardLayers.cover->Find("Mummy_Body");
        return body ? body->Children().size() : 0;
    }
    // A copy, since the mummy itself leaves the model when it is freed. It can be read here
    // because the base constructor has already brought the level onto the screen.
    const GridCell head = Round().FindMech<match3::MummyMech>()->mummies().at(0)->bodyCell1->Pos();
};

TEST_F(MummyOnScreen, ComesBackWithAllChainsAfterAnUndo) {
    EXPECT_EQ(ChainsSeen(), 1) << "its rope: it has waited for the level to be announced";
    Pass(1);
    EXPECT_EQ(ChainsSeen(), 8);
    BreakChains();
    EXPECT_EQ(ChainsSeen(), 0);
    Rest();
    PassTurn();
    Pass(1.2f);  // it has slid away
    ASSERT_TRUE(Round().TryTriggerInputAction(match3::InputActionId::RevertTurnBoost));
    // No time passes between the undo and this look, so the chains must be back at once. Breaking
    // them again shows that they still answer to the model.
    EXPECT_EQ(ChainsSeen(), 8);
    BreakChains();
    EXPECT_EQ(ChainsSeen(), 0);
}

TEST(MummyOfALevelToCome, HangsOutOfSight) {
    // A bare TestGame, because the LevelOnScreen fixture would let the time pass that this test
    // wants to look into.
    TestGame game({.text = ReadLevelFile(SourceDir() + "/content/samples/mummy.level")});
    game.RunUntil([&] { return game.game.IsPlaying(); });
    // The reference is kept over the loading, so the same object that is hidden at scale 0 must
    // later be the one that shows.
    const engine::Object& body = *Match3Scene::Instance()->boardLayers.cover->Find("Mummy_Body");
    EXPECT_EQ(body.transform.Scale().x, 0);
    game.RunUntil([] { return Match3Scene::Instance()->LevelRoundIsLoaded(); });
    game.Pass(0.1f);
    EXPECT_EQ(body.transform.Scale().x, 1);
}

TEST(MummyOfALevelToCome, MayBeFreedByMatchesOfTheFirstBoard) {
    TestGame game({.text = ReadLevelFile(SourceDir() + "/content/samples/mummy.level")});
    game.RunUntil([&] { return game.game.IsPlaying(); });
    // A reference to the mech's own list, which is expected to be empty after the blows. The
    // head's cell is copied before that.
    const auto& mummies = game.Round().FindMech<match3::MummyMech>()->mummies();
    const GridCell head = mummies.at(0)->bodyCell1->Pos();
    // Held unstable around all eight blows, since they go straight to the mech and not through an
    // input action. The model can't come to rest between them.
    game.Api().AddInstability();
    for (int row = -1; row <= 2; ++row)
        for (int side : {-1, 1})
            game.Api().HitMech->HitCell(game.Api().GetBoardCell({head.row + row, head.col + side}), &match3::StrongHit);
    game.Api().RemoveInstability();
    EXPECT_TRUE(mummies.empty());
    game.RunUntil([] { return Match3Scene::Instance()->LevelRoundIsLoaded(); });
    game.Pass(0.1f);
}

// It has landed and was shuffled upwards before the next frame.
TEST_F(LevelOnScreen, ATileThatIsThereAlreadyNeedsNotPassTheRim) {
    auto& generators = *Round().FindMech<match3::GeneratorMech>();
    // Reports tiles that already lie in their cells as newly generated. Their views must not be
    // sent in from the rim or be left outside their cells.
    for (match3::Tile* tile : Api().BoardTiles()) generators.listener->OnGeneratorAddedTileOnBoard(tile);
    Pass(1);
    ExpectTilesInTheirCells();
}

TEST_F(LevelOnScreen, ATileLeavesForItsGoalAsLargeAsItLay) {
    for (int flight = 1; flight <= 2; ++flight) {  // the second one with what the first has left in the pool
        M3GfxImage& tile = M3Gfx::Instance().mechs.simpleTile->GetGoalElement(3, ILevelHud::Instance()->LowerUiLayer());
        const engine::Transform& seen = tile.Display().Find("Tile")->transform;
        // Each flight begins at full size and shrinks on its way. The released image goes back
        // small, so the second flight would begin small if the size weren't set anew.
        EXPECT_EQ(seen.Scale().x, 1) << "flight " << flight;
        Pass(0.5f);
        EXPECT_LT(seen.Scale().x, 1);
        tile.Release();
    }
}

TEST_F(LevelOnScreen, ABoardThatIsShuffledSaysWhy) {
    Round().FindMech<match3::ShuffleMech>()->MakeShuffleForDebug();
    // Each text stays for about a second and is read in the middle of it, at 0.5 and 1.5 seconds.
    // At 2.1 seconds the popup must be gone.
    for (const char* text : {"No moves left", "Shuffling the tiles"}) {
        Pass(0.5f);
        EXPECT_EQ(hand.Read("LevelPopupText"), text);
        Pass(0.5f);
    }
    Pass(0.1f);
    EXPECT_FALSE(engine::Hand::Find("LevelPopupText"));
}

struct WantedMummy : MummyOnScreen {
    WantedMummy() : MummyOnScreen(ReadLevelFile(SourceDir() + "/content/samples/mummy.level")) {}
};

TEST_F(WantedMummy, CountsAlsoIfTheDeviceIsTurnedWhileItFlies) {
    BreakChains();
    Pass(0.3f);
    // The window changes its size 0.3 seconds after the last blow, with the mummy on its way to
    // the goal. The level can be completed only if it still arrives and counts.
    stage.window.SetSize(480, 270);
    RunUntil([] { return engine::Hand::Find("LevelCompleteWindow") != nullptr; });
    EXPECT_EQ(ILevelHud::Instance()->LowerUiLayer().Children().size(), 0);
    EXPECT_THAT(log, testing::Not(testing::Contains(testing::StartsWith("X"))));
}

TEST_F(MummyOnScreen, LeavesNothingBehindIfTheLevelIsLeftMeanwhile) {
    BreakChains();
    LeaveLevel();
}

TEST(DirtOnScreen, HasABorderOnlyAroundAllOfIt) {
    const RecordedRound recorded(Rounds / "sample_dirt.txt");
    TestGame game({.text = recorded.level, .seed = recorded.replay.randomSeed});
    game.RunUntil([&] { return game.game.IsPlaying(); });
    game.Pass(1);
    auto borderCount = [] {
        std::vector<const engine::Object*> borders;
        Collect(*Match3Scene::Instance()->boardLayers.cover, "Dirt_Border", borders);
        return borders.size();
    };
    // The border runs around the whole patch: three cells in a row have 3 + 3 long sides and 2
    // ends, so 8 pieces, and two cells have 6. With a border around each cell it would be 12.
    EXPECT_EQ(borderCount(), 8);  // of three cells in a row
    ASSERT_TRUE(game.Round().TryTriggerInputAction(recorded.replay.inputActionLogItems[0].action));
    game.Rest();
    EXPECT_EQ(borderCount(), 6);  // of two
}

}  // namespace
