/*
 * Builds actions by id and gives each its log text and its replay form. Reading takes two steps:
 * CreateInputAction picks the class from the id, then ReadParams fills the empty object.
 * WriteParams and ReadParams of a class must handle the same fields in the same order and width,
 * because nothing in the written parameters marks where a field begins. The id is not among the
 * parameters, so classes that serve several ids branch on it in both directions.
 */
#include "match3/mechs/input/InputActions.h"

#include <fmt/core.h>

#include "match3/core/M3.h"
#include "match3/core/ReplayData.h"

namespace match3 {

// The class chosen here has to be the one InputMech casts to for the same id, since a failed
// dynamic_cast to a reference throws.
std::shared_ptr<BaseInputAction> CreateInputAction(int id) {
    switch (id) {
        case InputActionId::NearbyPos:
        case InputActionId::PawBoost: return std::make_shared<TwoCellsAction>(id);
        case InputActionId::WhipBoost:
        case InputActionId::LineTransformerBoost:
        case InputActionId::MaulBoost:
        case InputActionId::DbgHit: return std::make_shared<CellAction>(id);
        case InputActionId::AnswerTurnFail: return std::make_shared<AnswerTurnFailAction>();
        case InputActionId::AnswerSnitchFail:
        case InputActionId::AnswerTimerBombFail: return std::make_shared<AnswerFailAction>(id);
        case InputActionId::DbgReplaceTile: return std::make_shared<DbgReplaceTileAction>();
        case InputActionId::DbgChangeTileColor: return std::make_shared<DbgChangeTileColorAction>();
        case InputActionId::DbgChangeTurns:
        case InputActionId::DbgChangeTimerBombsTimer: return std::make_shared<DbgCountAction>(id);
        case InputActionId::RevertTurnBoost:
        case InputActionId::BroomBoost:
        case InputActionId::AnyKey:
        case InputActionId::SkipTutorial:
        case InputActionId::Skip:
        case InputActionId::Exit:
        case InputActionId::DbgEmptyTurn:
        case InputActionId::DbgShuffle:
        case InputActionId::DbgWin:
        case InputActionId::DbgLose: return std::make_shared<PlainAction>(id);
        default: return nullptr;
    }
}

std::string PlainAction::ToString() const {
    switch (id) {
        case InputActionId::RevertTurnBoost: return "revert turn boost";
        case InputActionId::BroomBoost: return "broom boost";
        case InputActionId::AnyKey: return "any-key";
        case InputActionId::SkipTutorial: return "skip tutorial";
        case InputActionId::Skip: return "skip";
        case InputActionId::Exit: return "exit";
        case InputActionId::DbgEmptyTurn: return "dbg empty turn";
        case InputActionId::DbgShuffle: return "dbg shuffle";
        case InputActionId::DbgWin: return "debug win";
        case InputActionId::DbgLose: return "debug lose";
        // The constructor takes any number, so an id without a text of its own is still printed.
        default: return fmt::format("action {}", id);
    }
}

std::string TwoCellsAction::ToString() const {
    return fmt::format("{} {} -> {}", id == InputActionId::NearbyPos ? "swap" : "paw boost:", FromPos.ToString(),
                       ToPos.ToString());
}
void TwoCellsAction::WriteParams(ReplayDataWriter& writer) const {
    // Neighbours are stored as a position and a direction, while the paw boost may join distant
    // cells and needs two full positions.
    if (id == InputActionId::NearbyPos) return writer.WriteAdjCellPosPair(FromPos, ToPos);
    writer.WriteCellPos(FromPos);
    writer.WriteCellPos(ToPos);
}
void TwoCellsAction::ReadParams(ReplayDataReader& reader) {
    FromPos = reader.ReadCellPos();
    // The direction is counted from FromPos, which therefore has to be read first.
    ToPos = id == InputActionId::NearbyPos ? FromPos.GetAdjCell(reader.ReadCellDir(false)) : reader.ReadCellPos();
}

std::string CellAction::ToString() const {
    // The last name stands for every id not tested before it, so a new id given to this class
    // needs its own branch here.
    const char* name = id == InputActionId::WhipBoost              ? "whip boost"
                       : id == InputActionId::LineTransformerBoost ? "line transformer boost"
                       : id == InputActionId::MaulBoost            ? "maul boost"
                                                                   : "dbg hit";
    return fmt::format("{} at {}", name, Pos.ToString());
}
void CellAction::WriteParams(ReplayDataWriter& writer) const { writer.WriteCellPos(Pos); }
void CellAction::ReadParams(ReplayDataReader& reader) { Pos = reader.ReadCellPos(); }

std::string AnswerTurnFailAction::ToString() const {
    return fmt::format("answer turn fail with {} extra turns", ExtraTurnCount);
}
void AnswerTurnFailAction::WriteParams(ReplayDataWriter& writer) const {
    writer.WriteByte(ExtraTurnCount);
    // A half byte holds 0 to 15, so a boost id above 15 would not fit this form.
    writer.WriteSmallCollection(ExtraBoostIds, [&](StartBoostId id) { writer.WriteHalfByte(static_cast<int>(id)); });
}
void AnswerTurnFailAction::ReadParams(ReplayDataReader& reader) {
    ExtraTurnCount = reader.ReadByte();
    reader.ReadSmallCollection(ExtraBoostIds, [&] {
        const int id = reader.ReadHalfByte();
        // The cast to the enum checks nothing, and a half byte can hold more than the last known
        // boost, so larger values are turned down before the cast.
        if (id > static_cast<int>(StartBoostId::LineAndBomb)) throw ReplayDataReader::ReadException();
        return static_cast<StartBoostId>(id);
    });
}

std::string AnswerFailAction::ToString() const {
    // Anything but the snitch id prints as a timer bomb; CreateInputAction gives this class just
    // those two.
    return fmt::format("answer {} fail: {}", id == InputActionId::AnswerSnitchFail ? "snitch" : "timer bomb",
                       ContinueSelected ? "continue" : "lose");
}
// Which failure is being answered is known from the id, so the choice alone is written.
void AnswerFailAction::WriteParams(ReplayDataWriter& writer) const { writer.WriteBool(ContinueSelected); }
void AnswerFailAction::ReadParams(ReplayDataReader& reader) { ContinueSelected = reader.ReadBool(); }

std::string DbgReplaceTileAction::ToString() const {
    const MechDescriptor* mech = M3::FindMechById(ParentMechId);
    const ColorDescriptor* color = M3::FindColorById(ColorId);
    // Both lookups may find nothing, and the orientation may be NONE; each then leaves an empty
    // place, so a tile with a known mech X but no colour or orientation prints as (X,,).
    return fmt::format("dbg replace tile at {} to ({},{},{})", Pos.ToString(), mech ? mech->Name : "",
                       color ? color->Name : "", Orient == GridOrient::NONE ? "" : Orient.name());
}
void DbgReplaceTileAction::WriteParams(ReplayDataWriter& writer) const {
    writer.WriteCellPos(Pos);
    writer.WriteByte(ParentMechId);
    writer.WriteHalfByte(ColorId);
    writer.WriteCellOrient(Orient);
}
void DbgReplaceTileAction::ReadParams(ReplayDataReader& reader) {
    // The values are taken as they come; whether such a tile can be made is decided when InputMech
    // executes the action.
    Pos = reader.ReadCellPos();
    ParentMechId = reader.ReadByte();
    ColorId = reader.ReadHalfByte();
    Orient = reader.ReadCellOrient(true);
}

std::string DbgChangeTileColorAction::ToString() const {
    return fmt::format("dbg change tile color at {} to {}", Pos.ToString(), ColorId);
}
void DbgChangeTileColorAction::WriteParams(ReplayDataWriter& writer) const {
    writer.WriteCellPos(Pos);
    writer.WriteHalfByte(ColorId);
}
void DbgChangeTileColorAction::ReadParams(ReplayDataReader& reader) {
    Pos = reader.ReadCellPos();
    // The colour isn't checked here either: ChangeTileColorForDebug refuses one that M3 doesn't
    // know.
    ColorId = reader.ReadHalfByte();
}

std::string DbgCountAction::ToString() const {
    // The same Count is a change for the turns but a new value for the timers: 5 adds five turns
    // in the one case and makes the bombs show 5 in the other.
    const char* what = id == InputActionId::DbgChangeTurns ? "change turns count on" : "change timer bombs timer to";
    return fmt::format("dbg {} {}", what, Count);
}
void DbgCountAction::WriteParams(ReplayDataWriter& writer) const {
    // The two ids write numbers of different widths, so ReadParams must branch on the id in the
    // same way or whatever follows would be misread.
    id == InputActionId::DbgChangeTurns ? writer.WriteLongInt(Count) : writer.WriteWord(Count);
}
void DbgCountAction::ReadParams(ReplayDataReader& reader) {
    Count = id == InputActionId::DbgChangeTurns ? reader.ReadLongInt() : reader.ReadWord();
}

}  // namespace match3
