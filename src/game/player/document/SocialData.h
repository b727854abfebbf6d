#pragma once
#include "game/shared/UserData.h"

// The player among others: profile, friends, mail.
namespace game::player {

struct FrameItem {
    int id = 0;
    bool isChosen = false;
    FIELDS(id, isChosen)
};
struct FramesData {
    std::vector<FrameItem> frames;
    FIELDS(frames)
};

struct AvatarItem {
    int id = 0;
    bool isChosen = false;
    FIELDS(id, isChosen)
};
struct AvatarsData {
    std::vector<AvatarItem> avatars;
    int socialAvatar = 0;  // 8: the picture of the social network, 0: none
    FIELDS(avatars, socialAvatar)
};

struct MeData {
    shared::UserData me;
    FIELDS(me)
};

struct MailData {
    int livesRecievedToday = 0, turnsRecievedToday = 0, livesSentToday = 0, turnsSentToday = 0;
    int livesRecievedStamp = 0, turnsRecievedStamp = 0;
    std::vector<std::string> usersLivesSentTo, usersTurnsSentTo;
    std::vector<shared::UserMail> userLiveMails, userTurnMails;
    // Ids of mails that were handled since the server's last list: if the next list still has them they are no new
    // gifts.
    std::vector<int> handledMails;
    FIELDS(livesRecievedToday, turnsRecievedToday, livesSentToday, turnsSentToday, livesRecievedStamp,
           turnsRecievedStamp, usersLivesSentTo, usersTurnsSentTo, userLiveMails, userTurnMails, handledMails)
};

struct ClansData {
    bool chatIsActive = true;
    // Titles of teams that the player has wanted to found, and not paid for: the server may have heard of each.
    std::vector<std::string> unpaidTitles;
    int paidClan = 0;  // the id of the team that the player has founded and paid for last
    FIELDS(chatIsActive, unpaidTitles, paidClan)
};

struct PlatformGiftData {
    uint64_t lastGenerateTime = 0;
    std::vector<std::string> inviteUids, requestUids;
    int sendMessages = 0;
    FIELDS(lastGenerateTime, inviteUids, requestUids, sendMessages)
};

struct RateUsData {
    int lastShowStamp = 0, rating = 0;
    std::string completedBuildVersion;
    int completeStamp = 0;
    std::vector<int> nativeShows;
    int lastShowSessionId = 0;
    FIELDS(lastShowStamp, rating, completedBuildVersion, completeStamp, nativeShows, lastShowSessionId)
};

}  // namespace game::player
