#pragma once
#include <string>

#include "engine/canvas/Label.h"

namespace ui {

// The last resort, when not even the window can be made that tells of an error. It is a part of the canvas.
class FatalErrorOverlay final : public engine::Component {
public:
    static FatalErrorOverlay& Instance();

    void Show(int errorCode);
    void Show(const std::string& title, const std::string& subtitle);
    void Close() { object.SetActive(false); }

    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _subtitle, _title;
};

}  // namespace ui
