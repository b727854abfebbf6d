/*
 * Puts two outside accounts behind one interface. The social network's side guards its callbacks:
 * the start goes on after the first of an answer, a timeout or a failure, and a login counts only
 * while its number is the latest. The game services' side passes calls on and does without
 * services if there are none.
 */
#include "services/social/SocialService.h"

#include <algorithm>

#include "core/Juggler.h"
#include "core/log/Debug.h"

namespace services {

// ---- The social network

void FacebookSocialService::Initialize(core::Action onDone) {
    _initCallback = std::move(onDone);
    const core::Action tell = While(this, [this] {
        // Taking the callback out before calling it makes the first caller win; whoever comes
        // later finds it empty.
        const auto waiting = std::exchange(_initCallback, {});
        if (!waiting) return;
        logs::Info("OnCompleted_Initialization FacebookSocialService, FB.IsInitialized={}", IsInitialized());
        waiting();
    });
    if (!_network || _network->IsInitialized()) return tell();
    // The timer is set before the network is asked, so that a network which never answers can't
    // hold up the start.
    core::Juggler::Invoke(this, PATIENCE, tell);
    try {
        _network->Initialize(tell);
    } catch (const std::exception& failure) {
        core::Debug::LogError("<color=black>FB not Initialized</color> {}", failure.what());
        tell();
    }
}

// The id goes into addresses as it is.
static bool IsUsable(const std::string& id) {
    constexpr size_t Longest = 100;
    return id.size() <= Longest && std::ranges::all_of(id, [](const char c) {
               return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-' ||
                      c == '_';
           });
}

void FacebookSocialService::Login(core::Action onDone) {
    logs::Info("Login FacebookSocialService");
    const int login = ++_logins;
    _network->LogIn(While(this, [this, login, onDone = std::move(onDone)](const SocialNetwork::LoginResult& result) {
        // Each login and ForgetLogin raise the number. If login 1 succeeds after the number became
        // 2, it is undone and its caller isn't told.
        if (login == _logins) return OnCompleted_Login(result, onDone);
        if (!result.userId.empty()) Logout();
    }));
}

void FacebookSocialService::OnCompleted_Login(const SocialNetwork::LoginResult& result, const core::Action& onDone) {
    _loginResult = result;
    // An empty id passes this check, so a cancelled or failed login keeps its own error and flag.
    if (!IsUsable(result.userId)) {
        Logout();
        _loginResult = {.error = "an id that can't be used"};
    }
    logs::Info("OnCompleted_Login FacebookSocialService, FB.IsLoggedIn={}", IsLoggedIn());
    if (!_loginResult.error.empty())
        core::Debug::LogError("OnCompleted_Login FacebookSocialService, Login failed: {}", _loginResult.error);
    onDone();
}

// The pending login now carries an old number, which its answer will be held against.
void FacebookSocialService::ForgetLogin() { ++_logins; }

void FacebookSocialService::Logout() {
    logs::Info("Logout FacebookSocialService");
    if (_network) _network->LogOut();
}

// ---- Game services

void GoogleSocialService::Initialize(core::Action) {
    if (_services) _services->Activate(true, true);
    _initializeDirtyFlag = true;
}

void GoogleSocialService::Login(core::Action onDone) {
    if (!_services) return onDone();
    // The callback runs whether or not the sign-in succeeded.
    _services->Authenticate([onDone = std::move(onDone)](bool, const std::string&) { onDone(); });
}

void GoogleSocialService::Logout() {
    if (_services) _services->SignOut();
}

}  // namespace services
