/*
 * Turns a goal's mechanic and kind into a sprite name, then looks that name up in the goals atlas.
 * An empty name is how the first step tells the second that the mechanic has no picture, so the
 * atlas isn't asked at all.
 */
#include "ui/components/level/LevelGoalSpriteFactory.h"

#include "game/assets/AssetsController.h"
#include "match3/core/MechId.h"

namespace ui {

using match3::MechId;

std::string LevelGoalSpriteFactory::GetGoalImageName(int providerMechId, int subId) {
    const std::string kind = std::to_string(subId);
    switch (providerMechId) {
        case MechId::SIMPLE_TILE: return "simpleTile_" + kind;
        case MechId::LINE: return "line";
        case MechId::BOMB: return "bomb";
        case MechId::COLOR_BOMB: return "colorBomb";
        case MechId::RUNE: return "rune";
        case MechId::SHELL: return "shell";
        // Kind 0 means that an owl of any kind counts: 0 gives "owl_any", 3 gives "owl_3".
        case MechId::OWL: return subId == 0 ? "owl_any" : "owl_" + kind;
        case MechId::BUBBLE: return "bubble";
        case MechId::TIMER_BOMB: return "timerBomb";
        case MechId::SNITCH: return "snitch";
        case MechId::MOUSE: return "mouse";
        case MechId::CHEST: return "chest";
        case MechId::MUMMY: return "mummy";
        default: return "";
    }
}

engine::SpritePtr LevelGoalSpriteFactory::GetGoalSprite(int providerMechId, int subId) {
    const std::string name = GetGoalImageName(providerMechId, subId);
    if (name.empty()) return nullptr;
    return game::assets::AssetsController::Instance()->GetSpriteFromAtlasByName("GoalsAtlas", name);
}

}  // namespace ui
