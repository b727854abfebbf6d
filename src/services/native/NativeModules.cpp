/*
 * Passes requests to the plug-ins and turns the messages they send back into events of the game.
 * Requests return nothing; an answer arrives later through OnMessage, and only while a
 * NativeMessages object holds its subscription.
 */
#include "services/native/NativeModules.h"

#include "base/Log.h"
#include "base/Text.h"
#include "core/device/Plugins.h"
#include "engine/motion/Frame.h"

namespace services {

void StoreReview::Initialize() { core::AskPlugin("ReviewDelegate", "Initialize"); }
void StoreReview::RequestReview() { core::AskPlugin("ReviewDelegate", "CreateReview"); }

void NativeDialog::ShowAlert(const std::string& title, const std::string& message, const std::string& okBtnText) {
    engine::Outside::Instance()->plugins->Call("PopupDelegate", "ShowMessagePopup", {title, message, okBtnText});
}

// ---- Answers

static void OnReceive_Status(const std::string& strStatus) {
    constexpr const char* Names[] = {"NotDetermined", "Restricted", "Denied", "Authorized"};
    // Text that isn't a number, and numbers outside 1 to 3, end up as 0: "3" gives Authorized, "7"
    // and "abc" give NotDetermined. This keeps the index into Names in range.
    const int status = text::ToNumber<int>(strStatus).value_or(0);
    const size_t known = status > 0 && status < static_cast<int>(std::size(Names)) ? static_cast<size_t>(status) : 0;
    logs::Info("ATTracking OnReceive_Status: {}", Names[known]);
    NativeMessages::OnDone_TrackingAuthorization(static_cast<EAuthorizationStatus>(known));
}

// The sender's name alone picks the reaction, so these names must match the plug-ins' letter for
// letter, odd spelling included.
static void OnNativeMessage(const std::string& object, const std::string&, const std::string& text) {
    if (object == "PopupListiner") engine::Frame::Instance().input.Feed({engine::InputEvent::Kind::Quit});
    if (object == "ATTrackingListener") OnReceive_Status(text);
    if (object == "WebViewListener") NativeMessages::OnTake_Screenshot();
}

NativeMessages::NativeMessages() : _messages(engine::Outside::Instance()->plugins->OnMessage.Add(OnNativeMessage)) {}

}  // namespace services
