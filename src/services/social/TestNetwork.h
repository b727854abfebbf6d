#pragma once
#include <filesystem>
#include <optional>

#include "engine/device/Http.h"
#include "services/social/SocialNetwork.h"

namespace services {

// A social network for whoever builds the game: a dozen people whom the development server knows. It exists only while
// the game plays with such a server, because whoever names an id there is that player. Who has logged in stands in a
// file, so that it outlives the game.
class TestNetwork final : public SocialNetwork {
public:
    // How it answers a login: "ask" whoever sits in front of the screen, "cancel", "fail", "silent", or with an id.
    TestNetwork(std::filesystem::path book, std::string answer);

    void Initialize(std::function<void()> onDone) override;
    bool IsInitialized() const override;
    bool IsLoggedIn() const override { return !_userId.empty(); }
    void LogIn(std::function<void(const LoginResult&)> onDone) override;
    void LogOut() override { Keep({}); }
    void GetFriends(std::function<void(const Friends&)> onDone) override;
    std::string OwnPicture(int width, int height) const override;
    std::vector<std::string> PictureHosts() const override { return {"127.0.0.1"}; }

private:
    // Gets the people, or nothing if they can't be had.
    using OnPeople = std::function<void(const std::optional<Friends>& people)>;
    static std::unique_ptr<engine::HttpCall> Get(const std::string& page, OnPeople onDone);
    void Ask(const std::vector<Person>& people, std::function<void(const LoginResult&)> onDone);
    void Answer(const std::string& answer, const std::function<void(const LoginResult&)>& onDone);
    void Keep(const std::string& userId);

    std::filesystem::path _book;
    std::string _answer, _userId;
    bool _isInitialized = false;
    std::unique_ptr<engine::HttpCall> _people, _friends;
    engine::Later _later;
};

}  // namespace services
