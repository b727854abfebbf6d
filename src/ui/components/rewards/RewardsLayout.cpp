/*
 * Fills its object with an icon for each thing in a reward, made from the template of its kind.
 * Load hands the items to CreateDropGroup, lives and infinite lives only if above 0, and Clear
 * destroys the groups gathered in _items.
 */
#include "ui/components/rewards/RewardsLayout.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(RewardsLayout, Component, _boostTemplate, _currencyTemplate, _livesTemplate, _infiniteLivesTemplate,
          Optional(_dropMoneyItemRays), Optional(_dropItemRays))

void RewardsLayout::Load(const game::player::Drops& drops) {
    _drops = drops;
    for (const auto& item : _drops.money) CreateDropGroup(item, _currencyTemplate, _dropMoneyItemRays);
    for (const auto& item : _drops.boosts) CreateDropGroup(item, _boostTemplate, _dropItemRays);
    if (_drops.lives.value > 0) CreateDropGroup(_drops.lives, _livesTemplate, _dropItemRays);
    if (_drops.infiniteLives.value > 0) CreateDropGroup(_drops.infiniteLives, _infiniteLivesTemplate, _dropItemRays);
}

void RewardsLayout::CreateDropGroup(const game::player::DropItem& item, const TemplatePtr& icon,
                                    const TemplatePtr& rays) {
    auto* group = icon->Instantiate(object).Get<DropGroup>();
    // As the first child the rays are drawn before the group's other children, and so lie behind
    // them.
    if (rays) rays->Instantiate(group->object).SetSiblingIndex(0);
    group->Load(item, true, "x");
    _items.emplace_back(group);
}

void RewardsLayout::Clear() {
    // The list is emptied first, so Items() gives out no group that is being destroyed.
    for (const auto& item : std::exchange(_items, {}))
        if (item) Destroy(&item->object);
}

}  // namespace ui
