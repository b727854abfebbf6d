#include "ui/windows/level/LevelFailByMechWindow.h"

#include "engine/scene/Fields.h"
#include "game/library/texts/LevelTexts.h"
#include "game/player/rewards/Price.h"
#include "match3/core/MechId.h"
#include "services/analytics/BoostRecords.h"

namespace ui {

using game::library::MarketLibrary;

COMPONENT(LevelFailByMechWindow)

void LevelFailByMechWindow::Load(const IWindowArgs& args) {
    const auto& question = dynamic_cast<const LevelFailByMechWindowArgs&>(args);
    const bool isBomb = question.MechId == match3::MechId::TIMER_BOMB;
    _onDone = question.InternalCloseCallback;
    const auto& texts = Texts<game::library::LevelTexts>().levelFailByMech;
    _title->SetText(isBomb ? texts.timerBombTitle : texts.snitchTitle);
    _descriptionLabel->SetText(isBomb ? texts.timerBombDescription : texts.snitchDescription);
    _conditionsLabel->SetText(texts.conditionLabel);
    _buyingBoostId = isBomb ? MarketLibrary::ID_TIMER_BOMB_LOSE : MarketLibrary::ID_GLOVE;
    const auto pack = MarketLibrary::Instance()->GetItemWithBoostDrop(_buyingBoostId);
    using game::player::Drops;
    const Drops reward = Drops::AreKnown(pack->drop)
                             ? Drops(pack->drop)
                             : Drops(std::vector{game::player::BoostDropItem(_buyingBoostId, 1)});
    LoadRescue(question, reward, game::player::Price(pack->price).GetHard());
    Root().SetClosedByHiderClick(false);
}

void LevelFailByMechWindow::OnBought() {
    services::LogBoostBought(services::LevelTradePlace::Fail, _buyingBoostId, 1, BuyPrice());
    _onDone(true);
}

void LevelFailByMechWindow::OnGiveUp() {
    if (!WindowManager::Instance()->IsTopNoticed()) return;
    Answered();
    _onDone(false);
}

LevelFailByMechWindow& OpenLevelFailByMechWindow(const LevelFailByMechWindow::LevelFailByMechWindowArgs& args) {
    return GameWindowManager::OpenWindow<LevelFailByMechWindow>("LevelFailByMechWindow", args);
}

}  // namespace ui
