#pragma once
#include <vector>

#include "engine/scene/Template.h"
#include "ui/components/rewards/DropGroup.h"

namespace ui {

// Shows a whole reward, each thing in an icon of its kind: currencies, boosts, lives, minutes without loss of lives.
class RewardsLayout final : public engine::Component {
public:
    void Load(const game::player::Drops& drops);  // adds icons to those that are there
    void Clear();

    const std::vector<engine::Ref<DropGroup>>& Items() const { return _items; }
    const game::player::Drops& Drops() const { return _drops; }

    void Fields(engine::FieldList& list) override;

private:
    using TemplatePtr = std::shared_ptr<const engine::Template>;
    void CreateDropGroup(const game::player::DropItem& item, const TemplatePtr& icon, const TemplatePtr& rays);

    TemplatePtr _boostTemplate, _currencyTemplate, _livesTemplate, _infiniteLivesTemplate;
    TemplatePtr _dropMoneyItemRays, _dropItemRays;  // templates that are put behind each icon; null: none
    std::vector<engine::Ref<DropGroup>> _items;
    game::player::Drops _drops;
};

}  // namespace ui
