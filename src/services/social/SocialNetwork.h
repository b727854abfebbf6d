#pragma once
#include <functional>
#include <string>
#include <vector>

#include "base/Json.h"

namespace services {

// What the social network brings into the game: its own login, and who the player knows there. Answers come in a later
// frame; to a login there may be none.
class SocialNetwork {
public:
    struct LoginResult {
        std::string userId;  // who has logged in; empty: nobody
        std::string error;
        bool isCancelled = false;
    };
    struct Person {
        std::string uid, firstName, lastName, picLink50x50, picLink128x128, gender, online;
        uint32_t age = 0;
        uint64_t lastOnline = 0;  // when the friend was last there, in milliseconds
        FIELDS(uid, firstName, lastName, picLink50x50, picLink128x128, gender, online, age, lastOnline)
    };
    struct Friends {
        std::vector<Person> people;
        std::vector<std::string> appUsers;  // ids of friends who have the game
        FIELDS(people, appUsers)
    };

    virtual ~SocialNetwork() = default;
    virtual void Initialize(std::function<void()> onDone) = 0;
    virtual bool IsInitialized() const = 0;
    virtual bool IsLoggedIn() const = 0;
    virtual void LogIn(std::function<void(const LoginResult&)> onDone) = 0;
    virtual void LogOut() = 0;

    virtual void GetFriends(std::function<void(const Friends&)> onDone) = 0;
    virtual std::string OwnPicture(int width, int height) const = 0;  // the address of the player's own picture
    virtual std::vector<std::string> PictureHosts() const = 0;  // hosts of pictures; all hosts below them count, too
};

}  // namespace services
