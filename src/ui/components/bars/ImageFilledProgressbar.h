#pragma once
#include "engine/canvas/Label.h"
#include "engine/canvas/Picture.h"

namespace ui {

// A picture of which a part is shown, with the percentage beside it.
class ImageFilledProgressbar final : public engine::Component {
public:
    float Value() const { return _filler->Fill(); }  // how full the bar is, 0 to 1
    void SetValue(float value);
    void ForceComplete() { SetValue(1); }
    void Fields(engine::FieldList& list) override;

private:
    void Created() override { SetValue(0); }

    engine::Ref<engine::Picture> _filler;
    engine::Ref<engine::Label> _progressLabel;
};

}  // namespace ui
