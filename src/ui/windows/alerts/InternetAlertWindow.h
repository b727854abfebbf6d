#pragma once
#include <string>

#include "engine/canvas/Label.h"
#include "ui/framework/GameWindowManager.h"

namespace ui {

// Says that something needs the internet.
class InternetAlertWindow final : public Window {
public:
    struct InternetAlertWindowArgs final : IWindowArgs {
        std::string Subtitle;  // empty: the usual text
        bool CanClose = true;  // whether the player can close the window
    };
    void Load(const IWindowArgs& args) override;
    void Fields(engine::FieldList& list) override;

private:
    engine::Ref<engine::Label> _title, _subtitle;
};

// `onDone` is called once the window has gone.
InternetAlertWindow& OpenInternetAlertWindow(core::Action onDone = {}, bool canClose = true,
                                             const std::string& subtitle = {}, bool useQueue = true,
                                             engine::Object* opener = nullptr);
// The same over whatever window is open: something there has been touched.
void TellNoInternet(core::Action onClosed = {});

}  // namespace ui
