/*
 * Signs the player in to a social network and out again, and gives the game to its new owner. Both
 * ways put SyncManager to rest, let HandOver bring the server up to date, perhaps with a question
 * which game stays, and call ChangeHands if the owner differs; when that fails, SyncManager is
 * activated again and the old game goes on. A login is carried by a SigningIn component, one at a
 * time, which is held in signingIn and finishes in End.
 */
#include "ui/windows/social/SignIn.h"

#include "base/Log.h"
#include "core/util/InternetChecker.h"
#include "game/library/ControlLibrary.h"
#include "game/library/texts/SocialTexts.h"
#include "game/meta/profile/AvatarsController.h"
#include "game/player/Player.h"
#include "game/player/sync/GameRequestController.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"
#include "services/social/SocialPictures.h"
#include "services/social/SocialService.h"
#include "ui/framework/UiCanvas.h"
#include "ui/windows/alerts/AlertWindow.h"
#include "ui/windows/alerts/InternetAlertWindow.h"
#include "ui/windows/screen/WaitingOverlays.h"

namespace ui {

using game::player::GameRequestController, game::player::Player, game::player::SyncManager;
using services::FacebookSocialService;

static FacebookSocialService* Social() { return FacebookSocialService::Instance(); }

// CanSignIn isn't the opposite of IsSignedIn: without a service, before it is initialized, or with
// the buttons switched off in ControlLibrary, both are false.
static bool HasNetwork() {
    return Social() && Social()->IsInitialized() &&
           game::library::ControlLibrary::Instance()->Client()->fbAuthorizeButtonsEnabled;
}
bool IsSignedIn() { return HasNetwork() && Social()->IsLoggedIn(); }
bool CanSignIn() { return HasNetwork() && !Social()->IsLoggedIn(); }

// ---- Another player

// The words of the question which game stays come with the server's greeting, and this start may have missed it.
static void HandOver(std::function<void(bool)> onAsking, std::function<void(bool)> onDone) {
    // In this case onAsking isn't called at all, and onDone runs before HandOver returns.
    if (!Player::Instance()->Settings().IsDirty()) return onDone(true);  // the server has all
    GameRequestController& session = *GameRequestController::Instance();
    session.InitProcess()->Execute(
        [=, &session] { SyncManager::Instance()->HandOver(session.InitResponseControl(), onAsking, onDone); });
}

// The disk is full: whoever has played so far goes on.
static void StayWithoutRoom(core::Action onClosed = {}) {
    SyncManager::Instance()->Activate();
    const auto& texts = game::library::Texts<game::library::SocialTexts>()->noRoom;
    OpenAlertWindow(texts.title, texts.description, texts.okBtn, std::move(onClosed), true, false);
}

// In front of the settings, from which most come.
namespace {

// One login, from the tap to its end. The documents rest meanwhile.
class SigningIn final : public engine::Component {
public:
    void Begin(std::function<void(bool)> onDone, bool isRecorded) {
        _onDone = std::move(onDone);
        _isRecorded = isRecorded;
        if (!core::InternetChecker::IsConnectionAvailable()) return EndWithoutInternet();
        SyncManager::Instance()->Dispose();
        _overlay = &ShowThrobberLoadingOverlay();
        // The throbber going away counts as giving up, unless StopWaiting has dropped this
        // subscription first.
        _waiting = _overlay->OnHideDone.Add([](auto&) { StopSigningIn(); });
        GameRequestController::Instance()->InitProcess()->Execute(While(this, [this] {
            // The process can end without a session, and the login would then have no server to
            // hand the game to.
            if (!GameRequestController::Instance()->IsInited()) return EndWithoutInternet();
            Social()->Login(While(this, [this] { OnSocialLoginDone(); }));
        }));
    }
    // False once the player has been asked which game stays: StopWaiting has cleared _waiting, and
    // WaitToTheEnd doesn't set it again. StopSigningIn then refuses.
    bool IsWaiting() const { return _waiting != nullptr; }
    void Stop() {
        Social()->ForgetLogin();
        Social()->Logout();  // it may have succeeded while the server still waits for this game
        End(false);
    }

private:
    void OnSocialLoginDone() {
        const auto& result = Social()->LoginResult();
        logs::Info("OnSocialLoginDone");
        // An id means success, and is looked at before the error. With neither id nor error the
        // login ends without a message.
        if (!result.userId.empty())
            return HandOver(While(this, [this](bool isAsking) { isAsking ? StopWaiting() : WaitToTheEnd(); }),
                            While(this, [this](bool isSent) { OnHandedOver(isSent); }));
        if (result.error.empty()) return End(false);
        logs::Error("FB LoginResult Error={}", result.error);
        StopWaiting();
        const auto& texts = game::library::Texts<game::library::SocialTexts>()->fbSubscriptionError;
        OpenAlertWindow(texts.title, texts.description, texts.okBtn, While(this, [this] { End(false); }), true, false);
    }
    void OnHandedOver(bool isSent) {
        if (isSent) return End(true);
        // The network has accepted the login but the server hasn't got the game, so the login is
        // taken back.
        Social()->Logout();
        EndWithoutInternet();
    }
    void EndWithoutInternet() {
        // A missing connection isn't told to analytics as a failed login.
        _isRecorded = false;
        StopWaiting();
        TellNoInternet(While(this, [this] { End(false); }));
    }
    // The player has chosen a game, and can't give up any more.
    void WaitToTheEnd() { _clock = &ShowClockLoaderOverlay(); }
    void StopWaiting() {
        // Dropped before the overlay hides, or OnHideDone would call StopSigningIn and give up a
        // login that is still going on.
        _waiting = nullptr;
        if (_overlay) _overlay->Hide();
        _overlay = nullptr;
        if (_clock) _clock->Hide();
        _clock = nullptr;
    }
    void End(bool isSignedIn);

    std::function<void(bool)> _onDone;
    bool _isRecorded = false;
    engine::Ref<ThrobberLoadingOverlay> _overlay;
    engine::Ref<ClocksLoaderOverlay> _clock;
    Subscription _waiting;
};

engine::Ref<SigningIn> signingIn;

void SigningIn::End(bool isSignedIn) {
    // Cleared first, so that _onDone may start another login, and a StopSigningIn that comes
    // meanwhile finds nothing to stop.
    signingIn = nullptr;
    // Members are used after this, so the component has to outlive the call to Destroy.
    Destroy(&object);
    StopWaiting();
    // The old game stays, so its documents must be synchronized again before the caller hears of
    // the failure.
    if (!isSignedIn) SyncManager::Instance()->Activate();
    if (_isRecorded)
        services::GameAnalyticsController::LogEvent(
            services::FbLoginMetaData({.status = isSignedIn ? "login" : "error"}));
    if (!isSignedIn) return _onDone(false);
    game::player::SettingsController& settings = Player::Instance()->Settings();
    const std::string& id = Social()->LoginResult().userId;
    if (settings.SocialId() == id)
        settings.OnSocialIdChanged();  // the network had only forgotten the login
    else if (!Player::Instance()->ChangeHands(id)) {
        Social()->Logout();
        // The callback gets a copy of _onDone, since the alert may be closed long after this
        // component has gone.
        return StayWithoutRoom([onDone = _onDone] { onDone(false); });
    }
    _onDone(true);  // last: a picture that is chosen now is the account's, and not the guest's
}

}  // namespace

// While a login is running a second call does nothing, and its onDone isn't called. If somebody is
// signed in already, onDone gets true at once.
void SignIn(std::function<void(bool)> onDone, bool isRecorded) {
    if (signingIn) return;
    if (IsSignedIn()) return onDone(true);
    signingIn = &UiCanvas::Instance()->object.AddChild("SigningIn").Add<SigningIn>();
    signingIn->Begin(std::move(onDone), isRecorded);
}

bool StopSigningIn() {
    if (!signingIn || !signingIn->IsWaiting()) return false;
    signingIn->Stop();
    return true;
}

void SignOut() {
    if (!core::InternetChecker::IsConnectionAvailable()) return TellNoInternet();
    // The callbacks below hold references of their own and test them, because the overlay may go
    // before the server answers.
    const engine::Ref<ClocksLoaderOverlay> overlay = &ShowClockLoaderOverlay();
    const auto stopWaiting = [overlay] {
        if (overlay) overlay->Hide();
    };
    // The clock makes way while the question is asked, and returns once it has been answered.
    const auto onAsking = [overlay](bool isAsking) {
        if (overlay) isAsking ? overlay->Hide() : overlay->Show();
    };
    SyncManager::Instance()->Dispose();
    HandOver(onAsking, [stopWaiting](bool isSent) {
        stopWaiting();
        if (!isSent) {
            SyncManager::Instance()->Activate();
            return TellNoInternet();
        }
        using game::meta::AvatarsController;
        // Remembered so that the avatar can be put back if ChangeHands fails; it is cleared before
        // the game changes owner.
        const auto face = AvatarsController::Instance()->GetSocialAvatarId();
        AvatarsController::Instance()->ChangeAvatarsData(AvatarsController::SocialAvatar::None);
        if (!Player::Instance()->ChangeHands({})) {
            AvatarsController::Instance()->ChangeAvatarsData(face);
            return StayWithoutRoom();
        }
        // Comes after ChangeHands, so that a full disk leaves the player signed in with the old
        // game.
        Social()->Logout();  // at the latest the next start does it
    });
}

// ---- The face

Subscription GetPicture(int width, int height, std::function<void(engine::SpritePtr)> onDone) {
    // Without an account onDone gets null before this function returns, and there is no
    // subscription to hold.
    if (!IsSignedIn()) {
        onDone(nullptr);
        return nullptr;
    }
    return services::SocialPictures::Instance()->Load(Social()->Network()->OwnPicture(width, height),
                                                      std::move(onDone));
}

}  // namespace ui
