#pragma once
#include "base/Json.h"

namespace game::shared {

// A person as the social networks and the game server know them.
struct UserData {
    int id = 0;
    std::string nickname, firstName, lastName, platformSex;
    bool nickNameIsSet = false, setNickNameWindowIsShowedOneTime = false, isOnline = false;
    std::string avatarUrl, birthday, country;
    int age = 0, hasMobile = 0;
    FIELDS(id, nickname, firstName, lastName, platformSex, nickNameIsSet, setNickNameWindowIsShowedOneTime, isOnline,
           avatarUrl, birthday, country, age, hasMobile)
};

// A gift in the mailbox.
struct UserMail {
    int id = 0;                        // what the gift is: a life or turns
    std::string from, senderFullName;  // the sender's id on its platform, and the name that is shown
    int mailId = 0;
    int stamp = 0;  // when it was sent
    FIELDS(id, from, senderFullName, mailId, stamp)
};

}  // namespace game::shared
