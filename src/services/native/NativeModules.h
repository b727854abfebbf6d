#pragma once
#include <string>

#include "base/Event.h"

// What a phone's own system asks the player. Each hands its calls to the plug-ins.
namespace services {

// The store's own question for a rating, which it shows or not, as it likes.
struct StoreReview {
    static void Initialize();
    static void RequestReview();
};

struct NativeDialog {
    static void ShowAlert(const std::string& title, const std::string& message, const std::string& okBtnText);
};

// Whether the player lets advertisers follow him. Only other systems than this one ask.
enum class EAuthorizationStatus { NotDetermined = 0, Restricted = 1, Denied = 2, Authorized = 3 };
struct ATTrackingManager {
    static void RequestTrackingAuthorization() {}
    static EAuthorizationStatus AuthorizationStatus() { return EAuthorizationStatus::NotDetermined; }
};

// Hears what these answer, as long as it is there: any button of the dialog ends the game.
class NativeMessages {
public:
    NativeMessages();

    static inline Event<EAuthorizationStatus> OnDone_TrackingAuthorization;
    static inline Event<> OnTake_Screenshot;  // the support page wants a screenshot

private:
    Subscription _messages;
};

}  // namespace services
