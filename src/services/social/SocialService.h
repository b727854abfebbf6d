#pragma once
#include <memory>

#include "base/InstanceOf.h"
#include "base/Life.h"
#include "core/Action.h"
#include "services/social/SocialNetwork.h"

namespace services {

// An account outside the game that the player may sign in with.
class SocialService {
public:
    virtual ~SocialService() = default;
    virtual bool IsInitialized() const = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual void Initialize(core::Action onDone) = 0;
    virtual void Login(core::Action onDone) = 0;
    virtual void Logout() = 0;
};

// The account in the social network. It only knows who has logged in: whose game this device plays from then on is up
// to ui::SignIn.
class FacebookSocialService final : public SocialService {
public:
    static constexpr float PATIENCE = 5;  // seconds; the start waits no longer for a silent network

    static FacebookSocialService* Instance() { return InstanceOf<FacebookSocialService>::Current(); }
    explicit FacebookSocialService(std::shared_ptr<SocialNetwork> network) : _network(std::move(network)) {}

    Life life;

    bool IsInitialized() const override { return _network && _network->IsInitialized(); }
    bool IsLoggedIn() const override { return IsInitialized() && _network->IsLoggedIn(); }
    void Initialize(core::Action onDone) override;  // calls back once, whatever happens
    void Login(core::Action onDone) override;       // calls back with the result, if there is one
    void ForgetLogin();  // gives up a login that has taken too long: a later success is taken back
    void Logout() override;

    const SocialNetwork::LoginResult& LoginResult() const { return _loginResult; }  // the result of the last login
    SocialNetwork* Network() const { return _network.get(); }

private:
    void OnCompleted_Login(const SocialNetwork::LoginResult& result, const core::Action& onDone);

    InstanceOf<FacebookSocialService> _instance{this};
    std::shared_ptr<SocialNetwork> _network;  // the network; null: there is none
    core::Action _initCallback;
    int _logins = 0;  // how many logins have begun or were forgotten
    SocialNetwork::LoginResult _loginResult;
};

// The device maker's games account. The game makes it ready at its start, and asks for nothing more.
struct GameServices {
    virtual ~GameServices() = default;
    virtual void Activate(bool savesGames, bool logs) = 0;
    virtual void Authenticate(std::function<void(bool isDone, const std::string& error)> onDone) = 0;
    virtual void SignOut() = 0;
};
class GoogleSocialService final : public SocialService {
public:
    explicit GoogleSocialService(std::shared_ptr<GameServices> services) : _services(std::move(services)) {}

    bool IsInitialized() const override { return _initializeDirtyFlag; }
    bool IsLoggedIn() const override { return false; }
    void Initialize(core::Action) override;
    void Login(core::Action onDone) override;
    void Logout() override;

private:
    std::shared_ptr<GameServices> _services;  // null: the device has none
    bool _initializeDirtyFlag = false;
};

}  // namespace services
