#pragma once
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "services/Outside.h"

namespace app {

// An advert of nobody: a picture that is there for five seconds. Its cross skips the rest.
class AdvertPanel final : public engine::Component {
public:
    using AdvertEnd = services::Outside::AdvertEnd;
    std::function<void(AdvertEnd)> onEnd;

    void Fields(engine::FieldList& list) override;

private:
    void Created() override;
    void Update() override;

    engine::Ref<engine::Label> _time;
    engine::Ref<engine::Button> _close, _fail;
    float _left = 5;
};

}  // namespace app
