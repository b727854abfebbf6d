/*
 * Draws the board elements of a round as grids of letters and prints the calls of their listeners
 * as lines of text. Elements asks each entry of Printers for a printer and gets one where the
 * level has the mech; Draw collects one letter per cell from each, and Listen registers them with
 * their mechs. From then on a mech's call goes through the printer's override to Tell. The mechs
 * hold plain pointers to the printers, which therefore have to live as long as calls may come.
 * Printers of timer bombs and snitches remember the listener they replace, so it must be in place
 * before Elements is made.
 */
#include "bot/Elements.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/core/BoardCell.h"
#include "match3/core/M3.h"
#include "match3/core/MechApi.h"
#include "match3/core/Tile.h"
#include "match3/mechs/blocktile/BlockTileMech.h"
#include "match3/mechs/bubble/BubbleMech.h"
#include "match3/mechs/chain/ChainMech.h"
#include "match3/mechs/chameleon/ChameleonMech.h"
#include "match3/mechs/chest/ChestMech.h"
#include "match3/mechs/dirt/DirtMech.h"
#include "match3/mechs/footing/FootingMech.h"
#include "match3/mechs/goal/GoalMech.h"
#include "match3/mechs/mouse/MouseMech.h"
#include "match3/mechs/mummy/MummyMech.h"
#include "match3/mechs/owl/OwlMech.h"
#include "match3/mechs/portal/PortalMech.h"
#include "match3/mechs/rotator/RotatorMech.h"
#include "match3/mechs/rune/RuneMech.h"
#include "match3/mechs/sand/SandMech.h"
#include "match3/mechs/shell/ShellMech.h"
#include "match3/mechs/snitch/SnitchMech.h"
#include "match3/mechs/tablet/TabletMech.h"
#include "match3/mechs/timerbomb/TimerBombMech.h"

using namespace match3;

// ---- What all have in common

class ElementPrinter {
public:
    explicit ElementPrinter(BaseMech* mech) : name(mech->Name()), api(mech->api) {}
    virtual ~ElementPrinter() = default;

    virtual void Listen() {}
    virtual char LetterAt(BoardCell* cell) const = 0;

    // Writes the round's time, the call and its arguments, parted by spaces. Callers pass
    // __func__, so the listener method's own name is printed, and renaming a method changes the
    // output. A dirt level of 2 at row 3, column 4 ends in "OnDirtElementLevelChanged 3,4 2".
    template <class... What>
    void Tell(const char* call, const What&... what) const {
        std::string line = fmt::format("{} {}", api->LevelRoundPassedTime(), call);
        ((line += " " + Word(what)), ...);
        fmt::print("{}\n", line);
    }

    const std::string name;

protected:
    MechApi* const api;

private:
    // Each kind of argument for Tell needs an overload here. Cells and tiles all end in this one,
    // row before column.
    static std::string Word(const GridCell& pos) { return fmt::format("{},{}", pos.row, pos.col); }
    static std::string Word(const BoardCell* cell) { return Word(cell->Pos()); }
    static std::string Word(const Tile* tile) { return Word(tile->NearestGridCell()); }
    static std::string Word(int number) { return std::to_string(number); }
    static std::string Word(const std::string& text) { return text; }
};

namespace {

// An empty base for printers whose mech gets no listener, so that one template serves both kinds.
struct NoListener {};

// Ties a printer to its type of mech. Make reads the alias Mech to know what to look for in the
// level, so a printer needs no other registration than its entry in Printers.
template <class M, class Listener = NoListener>
class PrinterOf : public ElementPrinter, protected Listener {
public:
    using Mech = M;
    explicit PrinterOf(Mech* mech) : ElementPrinter(mech), mech(mech) {}
    void Listen() override {
        // The branch is discarded at compile time for NoListener, so such a mech needn't have a
        // listener field at all.
        if constexpr (!std::is_same_v<Listener, NoListener>) mech->listener = this;
    }

protected:
    // Also the condition for the casts in the printers below: a tile may be cast to a mech's own
    // tile type only after this has returned true. An empty cell gives false.
    bool HoldsOwnTile(const BoardCell* cell) const { return cell->fixedTile && cell->fixedTile->ParentMech == mech; }
    Mech* const mech;
};

// Keeps a number to one letter, so that columns stay aligned: 7 gives '7', 12 gives '+'. Expects
// no negative numbers.
char Digit(int number) { return number > 9 ? '+' : static_cast<char>('0' + number); }

// A missing key gives '.', which differs from a level of 0 that is still listed: that gives '0'.
template <class Levels, class Key>
char LevelIn(const Levels& levels, Key key) {
    auto found = levels.find(key);
    return found == levels.end() ? '.' : Digit(found->second);
}

template <class List>
bool Contains(const List& list, const BoardCell* cell) {
    return std::ranges::find(list, cell) != list.end();
}

// ---- Layers

struct Chains final : PrinterOf<ChainMech, IChainMechListener> {
    using PrinterOf::PrinterOf;
    char LetterAt(BoardCell* cell) const override { return mech->ChainElementCells().contains(cell) ? 'x' : '.'; }
    void OnChainDestroyed(BoardCell* cell) override { Tell(__func__, cell); }
};

struct Dirt final : PrinterOf<DirtMech, IDirtMechListener> {
    using PrinterOf::PrinterOf;
    char LetterAt(BoardCell* cell) const override { return LevelIn(mech->elementLevelsByCell(), cell); }
    void OnDirtElementLevelChanged(BoardCell* cell, int level) override { Tell(__func__, cell, level); }
    void OnDirtElementDestroyed(BoardCell* cell) override { Tell(__func__, cell); }
};

struct Chests final : PrinterOf<ChestMech, IChestMechListener> {
    using PrinterOf::PrinterOf;
    char LetterAt(BoardCell* cell) const override { return LevelIn(mech->chestLevelsByCell(), cell); }
    void OnChestLevelChanged(BoardCell* cell, int level) override { Tell(__func__, cell, level); }
    // The flag isn't printed, so two calls that differ only in it look alike.
    void OnChestDestroyed(BoardCell* cell, bool) override { Tell(__func__, cell); }
};

struct Tablets final : PrinterOf<TabletMech, ITabletMechListener> {
    using PrinterOf::PrinterOf;
    char LetterAt(BoardCell* cell) const override { return LevelIn(mech->tabletLevelsByCell(), cell); }
    void OnTabletLevelChanged(BoardCell* cell, int level) override { Tell(__func__, cell, level); }
    void OnTabletDestroyed(BoardCell* cell) override { Tell(__func__, cell); }
};

struct Shells final : PrinterOf<ShellMech, IShellMechListener> {
    using PrinterOf::PrinterOf;
    // A shell without a colour shows its level, one with a colour the first letter of the colour's
    // name. So the level of a coloured shell can't be seen in the drawing, only in the calls.
    char LetterAt(BoardCell* cell) const override {
        auto found = mech->shellsByCell().find(cell);
        if (found == mech->shellsByCell().end()) return '.';
        const auto [level, colorId] = found->second;
        return colorId == 0 ? Digit(level) : M3::FindColorById(colorId)->Name[0];
    }
    void OnShellLevelChanged(BoardCell* cell) override {
        // The call brings no level, so it is looked up; the shell must still be in the map at this
        // moment.
        Tell(__func__, cell, mech->shellsByCell().find(cell)->second.level);
    }
    void OnShellDestroyed(BoardCell* cell) override { Tell(__func__, cell); }
    void TrySetToGoal(const Goal&) override { Tell(__func__); }
};

struct Bubbles final : PrinterOf<BubbleMech, IBubbleMechListener> {
    using PrinterOf::PrinterOf;
    // Bubbles are kept by tile, not by cell, so the letter moves along with the tile.
    char LetterAt(BoardCell* cell) const override { return LevelIn(mech->BubbleLevelsByTile(), cell->fixedTile); }
    void OnBubbleLevelChanged(Tile* tile, int level) override { Tell(__func__, tile, level); }
    void OnBubbleDestroyed(Tile* tile) override { Tell(__func__, tile); }
};

// ---- What changes how tiles move, or their colour

struct Portals final : PrinterOf<PortalMech> {
    using PrinterOf::PrinterOf;
    // An entrance lies at the bottom edge of its cell, an exit at the top edge. The first portal
    // is drawn as 'a' and 'A', the second as 'b' and 'B'. If a cell has the entrance of one portal
    // and the exit of another, the one earlier in the list is shown.
    char LetterAt(BoardCell* cell) const override {
        char letter = 'a';
        for (const auto& portal : mech->Portals()) {
            if (portal.InEdge == cell->Pos().BottomEdge()) return letter;
            // Turns the portal's small letter into its capital: 'b' - 'a' + 'A' is 'B'.
            if (portal.OutEdge == cell->Pos().TopEdge()) return static_cast<char>(letter - 'a' + 'A');
            ++letter;
        }
        return '.';
    }
};

struct Footings final : PrinterOf<FootingMech> {
    using PrinterOf::PrinterOf;
    // A footing lies on an edge, not in a cell; it is drawn in the cell whose top edge it is.
    char LetterAt(BoardCell* cell) const override {
        return std::ranges::count(mech->footingEdges(), cell->Pos().TopEdge()) ? 'x' : '.';
    }
};

struct Rotators final : PrinterOf<RotatorMech, IRotatorMechListener> {
    using PrinterOf::PrinterOf;
    char LetterAt(BoardCell* cell) const override { return LevelIn(mech->rotatorCountersByCell(), cell); }
    void OnRotatorCounterChanged(BoardCell* cell, int counter) override { Tell(__func__, cell, counter); }
    // Only the rotator's cell is told, not the items that it turns.
    void OnRotatorRotationStarted(BoardCell* cell, const std::vector<RotationItem>&) override { Tell(__func__, cell); }
    void OnRotatorRotationFinished(BoardCell* cell, const std::vector<RotationItem>&) override { Tell(__func__, cell); }
    void OnRotatorRotationsFinished() override { Tell(__func__); }
};

struct Chameleons final : PrinterOf<ChameleonMech, IChameleonMechListener> {
    using PrinterOf::PrinterOf;
    char LetterAt(BoardCell* cell) const override { return Contains(mech->chameleonCells(), cell) ? 'x' : '.'; }
    void OnChameleonChangesColor(BoardCell* cell, int newColorId) override { Tell(__func__, cell, newColorId); }
};

struct Mummies final : PrinterOf<MummyMech> {
    using PrinterOf::PrinterOf;
    // Listens to a single mummy. Two of the calls don't say which mummy they are about, so each
    // listener keeps the body cell of its own.
    struct One final : IMummyListener {
        One(const Mummies* all, BoardCell* cell) : all(all), cell(cell) {}
        void OnMummyChainDestroyed(BoardCell* chainCell) override { all->Tell(__func__, chainCell); }
        void OnMummyDestroyed(bool) override { all->Tell(__func__, cell); }
        void OnMummyAppeared() override { all->Tell(__func__, cell); }
        const Mummies* all;
        BoardCell* cell;
    };
    // Replaces the inherited Listen: here the mummies have listeners, not the mech. The old
    // listeners are freed before the new ones are set, so no call may come in between.
    void Listen() override {
        _each.clear();
        for (auto& mummy : mech->mummies())
            mummy->listener = _each.emplace_back(std::make_unique<One>(this, mummy->bodyCell1)).get();
    }
    char LetterAt(BoardCell* cell) const override {
        if (!mech->HasMummyPartAtCell(cell)) return '.';
        // 'o' is the body, 'x' any other part of a mummy.
        return std::ranges::any_of(mech->mummies(), [=](auto& mummy) { return mummy->IsBodyCell(cell); }) ? 'o' : 'x';
    }

private:
    // Held by pointer, so that the addresses given to the mummies stay valid when the vector
    // grows.
    std::vector<std::unique_ptr<One>> _each;
};

// ---- What grows and walks

struct Sand final : PrinterOf<SandMech, ISandMechListener> {
    using PrinterOf::PrinterOf;
    char LetterAt(BoardCell* cell) const override {
        // Generators are asked first: a cell that is in both lists is drawn as 'v'.
        if (Contains(mech->generatorCells(), cell)) return 'v';
        return Contains(mech->sandCells(), cell) ? 'x' : '.';
    }
    void OnSandCellDestroyed(BoardCell* cell) override { Tell(__func__, cell); }
    void OnSandCellGrown(BoardCell* cell) override { Tell(__func__, cell); }
    void OnSandCellUnfixedForRotation(BoardCell* fromCell) override { Tell(__func__, fromCell); }
    void OnSandCellFixedForRotation(BoardCell* fromCell, BoardCell* toCell) override {
        Tell(__func__, fromCell, toCell);
    }
    void OnGrowthDisabled() override { Tell(__func__); }
};

struct Mice final : PrinterOf<MouseMech, IMouseMechListener> {
    using PrinterOf::PrinterOf;
    // Listens to a single mouse and reads its stayCell at the time of the call, not when the
    // listener was made. The mouse must outlive it, so Listen is needed again once the mice have
    // been replaced.
    struct One final : IMouseListener {
        One(const Mice* all, const Mouse* mouse) : all(all), mouse(mouse) {}
        void OnMouseStartedMoving(int) override { all->Tell(__func__, mouse->stayCell); }
        void OnMouseStopped(BoardCell* cell) override { all->Tell(__func__, cell); }
        void OnMouseReachedReceiver() override { all->Tell(__func__, mouse->stayCell); }
        const Mice* all;
        const Mouse* mouse;
    };
    void Listen() override {
        // Unlike the mummies, mice report on two levels: some calls go to the mech's listener, the
        // others to the listener of each mouse.
        PrinterOf::Listen();
        _each.clear();
        for (auto& mouse : mech->mouses())
            mouse->listener = _each.emplace_back(std::make_unique<One>(this, mouse.get())).get();
    }
    char LetterAt(BoardCell* cell) const override {
        // A mouse hides a receiver in the same cell.
        if (std::ranges::any_of(mech->mouses(), [=](auto& mouse) { return mouse->stayCell == cell; })) return 'x';
        return Contains(mech->receiverCells(), cell) ? 'o' : '.';
    }
    void OnMouseMoveToReceiver(BoardCell* cell, bool) override { Tell(__func__, cell); }
    void TrySetToGoal(const Goal&) override { Tell(__func__); }

private:
    std::vector<std::unique_ptr<One>> _each;
};

// ---- Tiles of their own kind

struct BlockTiles final : PrinterOf<BlockTileMech> {
    using PrinterOf::PrinterOf;
    char LetterAt(BoardCell* cell) const override {
        if (!HoldsOwnTile(cell)) return '.';
        // The capital marks tiles with isAntiline set.
        return static_cast<BlockTile*>(cell->fixedTile)->isAntiline ? 'X' : 'x';
    }
};

struct Owls final : PrinterOf<OwlMech> {
    using PrinterOf::PrinterOf;
    char LetterAt(BoardCell* cell) const override { return HoldsOwnTile(cell) ? 'x' : '.'; }
};

struct Runes final : PrinterOf<RuneMech> {
    using PrinterOf::PrinterOf;
    char LetterAt(BoardCell* cell) const override {
        // A rune's tile comes first, so a receiver is drawn as 'o' only while no rune stands on
        // it.
        return HoldsOwnTile(cell) ? 'x' : Contains(mech->ReceiverCells(), cell) ? 'o' : '.';
    }
};

// The referee hears the questions too.
struct TimerBombs final : PrinterOf<TimerBombMech, ITimerBombMechListener> {
    // Reads the current listener before Listen puts this printer in its place. It must not be
    // null, since calls are passed on without a check. If it were read after Listen, the printer
    // would find itself there and call itself without end.
    explicit TimerBombs(TimerBombMech* mech) : PrinterOf(mech), _referee(mech->listener) {}
    char LetterAt(BoardCell* cell) const override {
        return HoldsOwnTile(cell) ? Digit(static_cast<TimerBombTile*>(cell->fixedTile)->timer) : '.';
    }
    void OnBombTimersChanged() override { Tell(__func__); }
    // Both answer calls have to be passed on: the mech has only one listener, so the one replaced
    // hears of them only through here.
    void OnTimerBombFailAnswerStarted() override {
        Tell(__func__);
        _referee->OnTimerBombFailAnswerStarted();
    }
    void OnTimerBombFailAnswerFinished() override {
        Tell(__func__);
        _referee->OnTimerBombFailAnswerFinished();
    }

private:
    ITimerBombMechListener* const _referee;
};

struct Snitches final : PrinterOf<SnitchMech, ISnitchMechListener> {
    // Takes over the earlier listener just as TimerBombs does. Only the two fail answer calls are
    // passed on; the others end in the printout.
    explicit Snitches(SnitchMech* mech) : PrinterOf(mech), _referee(mech->listener) {}
    char LetterAt(BoardCell* cell) const override {
        if (HoldsOwnTile(cell)) return 'x';
        // A generator shows only while no snitch stands in its cell: 'V' once it is prepared, 'v'
        // before.
        for (auto& generator : mech->generators())
            if (generator->cell == cell) return generator->isPrepared ? 'V' : 'v';
        return '.';
    }
    void OnSnitchGeneratorPrepared(const SnitchGenerator& generator) override { Tell(__func__, generator.cell); }
    void OnSnitchSpawnFromGenerator(SnitchTile* snitch, const SnitchGenerator&) override { Tell(__func__, snitch); }
    void OnSnitchFailAnswerStarted() override {
        Tell(__func__);
        _referee->OnSnitchFailAnswerStarted();
    }
    void OnSnitchFailAnswerFinished() override {
        Tell(__func__);
        _referee->OnSnitchFailAnswerFinished();
    }
    void OnLift(SnitchTile* snitch, BoardCell* cell) override { Tell(__func__, snitch, cell); }
    void OnLiftFinished(SnitchTile* snitch) override { Tell(__func__, snitch->toCell); }
    void StartFatalSnitchLifting(SnitchTile* snitch) override { Tell(__func__, snitch); }
    // One line for each snitch, so an empty list prints nothing. The numbers that come along are
    // left out.
    void ShowGlove(const std::vector<SnitchTile*>& snitches, const std::vector<float>&) override {
        for (SnitchTile* snitch : snitches) Tell(__func__, snitch);
    }
    void HideGlove() override { Tell(__func__); }

private:
    ISnitchMechListener* const _referee;
};

// ---- The goals that elements count

struct Goals final : PrinterOf<GoalMech, IGoalMechListener> {
    using PrinterOf::PrinterOf;
    // Only fulfils the interface: Goals isn't in Printers, so Draw never asks it.
    char LetterAt(BoardCell*) const override { return '.'; }
    // Prints the element's name and its progress, such as "3/10". Goals for which ElementOf gives
    // null are passed over in silence.
    void OnRoundGoalProgressChanged(const Goal& goal) override {
        if (const BaseMech* element = ElementOf(goal))
            Tell(__func__, std::string(element->Name()),
                 fmt::format("{}/{}", goal.Progress.CurrentCount(), goal.Progress.TotalCount()));
    }
    void OnBeforeRoundGoalCountIncrementedForTile(const Goal& goal, Tile* tile) override {
        if (ElementOf(goal)) Tell(__func__, tile);
    }
    void OnBeforeSpecialGoalCountIncrementedForTile(const Goal&, Tile*) override {}
    void OnBeforeAllGoalsForcedCompleteForDebug() override {}

private:
    // Gives the mech behind a goal if levels include it optionally, else null. The provider has to
    // be a BaseMech, since the result of the cast is used at once.
    static const BaseMech* ElementOf(const Goal& goal) {
        auto* mech = dynamic_cast<const BaseMech*>(goal.ProviderMech);
        return mech->Descriptor()->IncludingPolicy == InLevelIncludingPolicy::Optional ? mech : nullptr;
    }
};

// Null if the level doesn't have the mech; the constructor then leaves that printer out.
template <class Printer>
std::unique_ptr<ElementPrinter> Make(MechApi* api) {
    auto* mech = api->FindMech<typename Printer::Mech>();
    return mech ? std::make_unique<Printer>(mech) : nullptr;
}

// The order here is the order of the drawings. A printer that isn't listed is neither drawn nor
// heard; Goals is made separately.
constexpr std::unique_ptr<ElementPrinter> (*Printers[])(MechApi*) = {
    Make<Chains>,  Make<Dirt>,       Make<Chests>,   Make<Tablets>,    Make<Shells>,     Make<Bubbles>,
    Make<Portals>, Make<Footings>,   Make<Rotators>, Make<Chameleons>, Make<Mummies>,    Make<Sand>,
    Make<Mice>,    Make<BlockTiles>, Make<Owls>,     Make<Runes>,      Make<TimerBombs>, Make<Snitches>};

}  // namespace

Elements::Elements(MechApi* api) : _api(api) {
    for (auto make : Printers)
        if (auto printer = make(api)) _printers.push_back(std::move(printer));
    // Goals are told only in levels that have at least one of the elements above.
    if (!_printers.empty()) _goals = Make<Goals>(api);
}
// Defined here because deleting the printers needs the complete ElementPrinter, which the header
// only declares.
Elements::~Elements() = default;

void Elements::Listen() {
    for (auto& printer : _printers) printer->Listen();
    if (_goals) _goals->Listen();
}

// Goes through all cells of the board, enabled or not, so that letters of the same column stand
// below each other.
std::vector<Elements::Drawing> Elements::Draw() const {
    std::vector<Drawing> drawings;
    for (auto& printer : _printers) {
        auto& rows = drawings.emplace_back(Drawing{printer->name, {}}).rows;
        for (BoardCell* cell : _api->BoardCells()) {
            // Relies on cells coming row by row: a cell of row 2 makes three rows and adds its
            // letter to the last. A return to an earlier row would cut off the later ones.
            rows.resize(static_cast<size_t>(cell->Pos().row) + 1);
            rows.back() += printer->LetterAt(cell);
        }
    }
    return drawings;
}
