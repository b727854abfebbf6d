/*
 * Makes a code of the round that is played, and starts a round from a code. The panel's two fields
 * are what the buttons work with: each reads them anew, so a typed code is treated like a pasted
 * one. Getting or checking a code also fills in its level id, which can be overwritten before the
 * round is started. ReadCode is the one place where a code is decoded, and what it throws ends the
 * button's action.
 */
#include "devtools/levels/ReplayWidget.h"

#include <fmt/format.h>

#include "base/Log.h"
#include "devtools/steps/Step.h"
#include "engine/device/Outside.h"
#include "engine/scene/Fields.h"
#include "game/match3scene/Match3Scene.h"
#include "game/shared/IApp.h"
#include "match3/core/M3Exception.h"
#include "match3/core/Replay.h"

namespace devtools {

using game::match3scene::Match3Scene;

COMPONENT(ReplayWidget, FormWidget)

static constexpr const char *Code = "Code", *LevelId = "Level id";
static constexpr size_t LongestCode = 50'000;  // some thousand moves

// The cast requires that the panel's template carries a ReplayWidget, so these buttons fit no
// other panel. The method may return a Refusal or nothing, as Press turns nothing into an empty
// Refusal.
template <auto Method>
static Press For(const char* title, Then then = Then::Stay) {
    return {title, then, [](FormWidget& panel) { return (static_cast<ReplayWidget&>(panel).*Method)(); }};
}
static const NewTool replay{
    {.name = "Replay",
     .title = "Replay",
     .group = Group::Levels,
     .isVisible = InGame,
     .panel = "ReplayPanel",
     .fields = {{Code}, {LevelId, "0"}},
     .buttons = {For<&ReplayWidget::GetReplay>("Get replay"), For<&ReplayWidget::CopyCode>("Copy"),
                 For<&ReplayWidget::PasteCode>("Paste"), For<&ReplayWidget::CheckCode>("Check"),
                 For<&ReplayWidget::ExecuteReplay>("Play", Then::CloseAll), Cancel()}}};

void ReplayWidget::Initialize() {
    // The same text as the field begins with, so the untouched 0 has the colour of a detected
    // number.
    _detectedLevel = "0";
    FormWidget::Initialize();
}

// Whether the number is the code's own or somebody's is seen by its colour.
void ReplayWidget::Draw() {
    FormWidget::Draw();
    constexpr engine::Color Detected{0, 0, 0.6f, 1}, Own{0, 0, 0, 1};
    // Texts are compared, not numbers: "012" counts as one's own where "12" was detected.
    SetFieldColor(LevelId, Typed(LevelId) == _detectedLevel ? Detected : Own);
}

void ReplayWidget::DetectLevel(const match3::Replay& replay) {
    _detectedLevel = std::to_string(replay.levelId);
    SetField(LevelId, _detectedLevel);
}

Refusal ReplayWidget::GetReplay() {
    match3::Replay replay;
    if (InLevel()) Match3Scene::Instance()->LevelRound()->GetReplay(replay);
    // A seed of 0 is taken to mean that no round has filled the replay in, as is the case outside
    // a level.
    if (replay.randomSeed == 0) return "Получить реплей можно только\nнаходясь на экране матч3!";
    const std::string code = match3::EncodeReplay(replay);
    SetField(Code, code);
    logs::Info("M3 Info\nLevel: {}\nReplay: {}", match3::M3Exception::currentLevelInfo, code);
    DetectLevel(replay);
    return {};
}

std::shared_ptr<const match3::Replay> ReplayWidget::ReadCode() const {
    if (Typed(Code).empty()) throw Failure("Не вставлен код реплея!");
    auto replay = std::make_shared<match3::Replay>();
    // Callers don't catch the failure, so with a bad code nothing is detected and no level is
    // started.
    if (const auto error = match3::DecodeReplay(Typed(Code), *replay); error != match3::ReplayDecodeError::None)
        throw Failure(fmt::format("Не удалось распознать код реплея!\n{}", match3::ErrorToDebugString(error)));
    return replay;
}

Refusal ReplayWidget::CheckCode() {
    constexpr engine::Color Yellow{1, 0.92f, 0.02f, 1};
    const auto replay = ReadCode();
    const auto& actions = replay->inputActionLogItems;
    const bool hasBoosts = !replay->startBoostIds.empty() || !replay->extraStartBoostIds.empty();
    // The time is that of the last action, in seconds: 61000 is shown as 61s. An empty list has no
    // last action, hence the check before back().
    Say(fmt::format("level:{}, seed:{}, boosts:{}, actions:{}, time:{}", replay->levelId, replay->randomSeed,
                    hasBoosts ? "yes" : "no", actions.size(),
                    actions.empty() ? "0" : fmt::format("{}s", actions.back().time / 1000)),
        Yellow, 10);
    DetectLevel(*replay);
    return {};
}

void ReplayWidget::CopyCode() {
    // Without a code the clipboard keeps what it has.
    if (Typed(Code).empty()) return;
    engine::Outside::Instance()->clipboard->Copy(Typed(Code));
    Say("Скопировано в буфер обмена", Hint, 1);
}

Refusal ReplayWidget::PasteCode() {
    const std::string text = engine::Outside::Instance()->clipboard->Text();
    if (text.empty()) return "Буфер обмена пуст!";
    // Looked at before the field is filled, so that some other text on the clipboard doesn't
    // replace a code that is already there.
    if (!text.starts_with('R') || text.size() > LongestCode) return "В буфере обмена что-то не то!";
    SetField(Code, text);
    // The pasted text stays in the field even if it can't be decoded.
    return CheckCode();
}

Refusal ReplayWidget::ExecuteReplay() {
    // The panel can be open anywhere in the game, but a round is started only from the map.
    if (!OnMap()) return "Запуск реплея возможен только\nна экране карты!";
    const auto replay = ReadCode();
    // The field decides, not the replay's own level id, so a code can be tried on another level.
    const int id = Number(LevelId);
    if (!game::library::LevelLibrary::Instance()->GetItem(id))
        return fmt::format("Нужный уровень не найден!\nid = {}", id);
    game::shared::IApp::Instance()->TryPlayCertainLevel({.levelId = id, .debugMode = true, .replay = replay});
    return {};
}

}  // namespace devtools
