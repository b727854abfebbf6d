#include "services/native/NativeModules.h"

#include "core/device/Plugins.h"

namespace services {

void StoreReview::Initialize() { core::AskPlugin("ReviewDelegate", "Initialize"); }
void StoreReview::RequestReview() { core::AskPlugin("ReviewDelegate", "CreateReview"); }

void NativeDialog::ShowAlert(const std::string& title, const std::string& message, const std::string& okBtnText) {
    engine::Outside::Instance()->plugins->Call("PopupDelegate", "ShowMessagePopup", {title, message, okBtnText});
}

}  // namespace services
