#pragma once
#include <memory>
#include <string>
#include <vector>

#include "match3/core/Grid.h"
#include "match3/core/StartBoostId.h"

namespace match3 {

class ReplayDataReader;
class ReplayDataWriter;

// The numbers of the input actions in replay texts.
struct InputActionId {
    enum : int {
        NearbyPos = 1,
        WhipBoost = 2,
        LineTransformerBoost = 3,
        PawBoost = 4,
        RevertTurnBoost = 5,
        BroomBoost = 7,
        AnswerTurnFail = 8,
        AnswerSnitchFail = 9,
        AnswerTimerBombFail = 10,
        AnyKey = 11,
        SkipTutorial = 12,
        Skip = 13,
        Exit = 14,
        MaulBoost = 15,
        DbgHit = 64,
        DbgReplaceTile = 65,
        DbgEmptyTurn = 66,
        DbgChangeTileColor = 67,
        DbgShuffle = 68,
        DbgChangeTurns = 69,
        DbgChangeTimerBombsTimer = 70,
        DbgWin = 71,
        DbgLose = 72,
    };
};

// Something that reaches the round from outside: a move, a booster, an answer, a developer's cheat. The accepted ones,
// with their times, are the replay.
class BaseInputAction {
public:
    explicit BaseInputAction(int id) : id(id) {}
    virtual ~BaseInputAction() = default;
    const int id;

    virtual std::string ToString() const = 0;
    virtual void WriteParams(ReplayDataWriter&) const {}
    virtual void ReadParams(ReplayDataReader&) {}
};

// An action whose parameters are still to be read; null for an unknown id.
std::shared_ptr<BaseInputAction> CreateInputAction(int id);

// An action that needs no parameters.
class PlainAction : public BaseInputAction {
public:
    using BaseInputAction::BaseInputAction;
    std::string ToString() const override;
};

// The player moves a tile to a neighbouring cell; the paw booster swaps two tiles anywhere.
class TwoCellsAction : public BaseInputAction {
public:
    explicit TwoCellsAction(int id, const GridCell& from = {}, const GridCell& to = {})
        : BaseInputAction(id), FromPos(from), ToPos(to) {}
    std::string ToString() const override;
    void WriteParams(ReplayDataWriter& writer) const override;
    void ReadParams(ReplayDataReader& reader) override;
    GridCell FromPos, ToPos;
};

// An action at one cell: the whip, the maul, the line transformer, a developer's hit.
class CellAction : public BaseInputAction {
public:
    explicit CellAction(int id, const GridCell& pos = {}) : BaseInputAction(id), Pos(pos) {}
    std::string ToString() const override;
    void WriteParams(ReplayDataWriter& writer) const override;
    void ReadParams(ReplayDataReader& reader) override;
    GridCell Pos;
};

class AnswerTurnFailAction : public BaseInputAction {
public:
    explicit AnswerTurnFailAction(int extraTurnCount = 0, std::vector<StartBoostId> extraBoostIds = {})
        : BaseInputAction(InputActionId::AnswerTurnFail),
          ExtraTurnCount(extraTurnCount),
          ExtraBoostIds(std::move(extraBoostIds)) {}
    std::string ToString() const override;
    void WriteParams(ReplayDataWriter& writer) const override;
    void ReadParams(ReplayDataReader& reader) override;
    int ExtraTurnCount;
    std::vector<StartBoostId> ExtraBoostIds;
};

// The player's answer when a snitch or a timer bomb would end the round.
class AnswerFailAction : public BaseInputAction {
public:
    explicit AnswerFailAction(int id, bool continueSelected = false)
        : BaseInputAction(id), ContinueSelected(continueSelected) {}
    std::string ToString() const override;
    void WriteParams(ReplayDataWriter& writer) const override;
    void ReadParams(ReplayDataReader& reader) override;
    bool ContinueSelected;
};

class DbgReplaceTileAction : public BaseInputAction {
public:
    explicit DbgReplaceTileAction(const GridCell& pos = {}, int parentMechId = 0, int colorId = 0,
                                  GridOrient orient = {})
        : BaseInputAction(InputActionId::DbgReplaceTile),
          Pos(pos),
          ParentMechId(parentMechId),
          ColorId(colorId),
          Orient(orient) {}
    std::string ToString() const override;
    void WriteParams(ReplayDataWriter& writer) const override;
    void ReadParams(ReplayDataReader& reader) override;
    GridCell Pos;
    int ParentMechId;
    int ColorId;
    GridOrient Orient;
};

class DbgChangeTileColorAction : public BaseInputAction {
public:
    explicit DbgChangeTileColorAction(const GridCell& pos = {}, int colorId = 0)
        : BaseInputAction(InputActionId::DbgChangeTileColor), Pos(pos), ColorId(colorId) {}
    std::string ToString() const override;
    void WriteParams(ReplayDataWriter& writer) const override;
    void ReadParams(ReplayDataReader& reader) override;
    GridCell Pos;
    int ColorId;
};

// Adds to the turns that are left, or sets what timer bombs show.
class DbgCountAction : public BaseInputAction {
public:
    explicit DbgCountAction(int id, int count = 0) : BaseInputAction(id), Count(count) {}
    std::string ToString() const override;
    void WriteParams(ReplayDataWriter& writer) const override;
    void ReadParams(ReplayDataReader& reader) override;
    int Count;
};

}  // namespace match3
