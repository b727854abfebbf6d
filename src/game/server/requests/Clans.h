#pragma once
#include "game/library/social/ClanHelpRequestLibrary.h"
#include "game/server/RequestController.h"

namespace game::server {

// Why the server refuses something about clans: the code of its error.
enum class EClanErrorCodes {
    WrongClanMessageType = 600,
    UndefinedClanRank = 601,
    RankAccessError = 602,
    NoEmptySlots = 603,
    ClanNotFound = 604,
    ClanAlreadyExist = 605,
    UserNotAMember = 606,
    ClanSettingChangeFailed = 607,
    MemberNotFound = 608,
    MessageNotExists = 609,
    CantGiftToYourself = 610,
    AlreadyInTheClan = 611,
    TooManyRequests = 612,
    UndefinedTypeOfMessage = 613,
    GetClanIdIsMissing = 614,
    KickIdIsMissing = 615,
    RankNotEnoughError = 616,
    CantEnterPublicClan = 617,
    InvalidJoinPublic = 618,
    InvalidJoinPrivate = 619,
    LeaderCantLeave = 620,
    CantKickYourself = 621,
    CantKickNotClanUser = 622,
    CantAcceptYourself = 623,
    CantAcceptUserRequest = 624,
    CantChangeRankYourself = 625,
    CantChangeUserRank = 626,
    RequestHelpAlreadyExists = 627,
    RequestTypeDontExists = 628,
    InvalidTargetUserId = 629,
    CantHelpYourself = 630,
    RequestHelpDontExists = 631,
    UserHasAlreadyHelped = 632,
    RequestHelpHasOverdue = 633,
    RequestHelpMaxHelpers = 634,
    ClanEnterCountDown = 635,
    NotEnoughLevel = 636
};

// What the chat shows: messages, and requests for help among them.
class IClanMessage {
public:
    virtual ~IClanMessage() = default;
    virtual std::string Id() const = 0;
    virtual int64_t Creation() const = 0;  // in seconds
    virtual int Type() const = 0;          // 0 a message, 1 a request for help
    virtual int SenderUid() const = 0;
};

// A clan with all that its members see. Without one the id is 0.
struct ClanGetCurrentResponse {
    struct Member {
        std::string pid, name;
        int rank = 0;  // 1 a deputy, 2 the head
        int rate = 0, level = 0;
        bool isOnline = false;
        int uid = 0;
        FIELDS(pid, name, rank, rate, level, isOnline, uid)
        std::string MemberName() const;  // the member's name as it can be shown
    };
    struct Message final : IClanMessage {
        int systemType = 0;
        std::string id;
        int uid = 0;
        std::string type, name, text;  // type: text, system or join
        int64_t creation = 0;          // in milliseconds
        FIELDS(systemType, id, uid, type, name, text, creation)
        std::string Id() const override { return id; }
        int64_t Creation() const override { return creation / 1000; }
        int Type() const override { return 0; }
        int SenderUid() const override { return uid; }
    };
    struct HelpRequests {
        struct HelpRequest final : IClanMessage {
            std::string id;
            int64_t stamp = 0;
            int userId = 0;
            std::vector<int> helpedUids;
            library::ClanHelpRequestType type{};
            FIELDS(id, stamp, userId, helpedUids, type)
            std::string Id() const override { return id; }
            int64_t Creation() const override { return stamp; }
            int Type() const override { return 1; }
            int SenderUid() const override { return userId; }
        };
        std::vector<HelpRequest> list;
        void Fields(JsonFields& fields) { fields.All("list", list); }
    };
    int id = 0;
    std::string title, description;
    int icon = 0;
    bool private_ = false;  // whether the clan's head decides who joins
    int owner = 0, rate = 0;
    std::vector<Message> messages;
    std::vector<Member> members;
    HelpRequests helpRequests;
    int membersCount = 0, membersOnline = 0, minLevel = 0;
    FIELDS(id, title, description, icon, private_, owner, rate, messages, members, helpRequests, membersCount,
           membersOnline, minLevel)
};

struct ClanFindResponse {
    struct FoundClan {
        int id = 0;
        std::string title;
        int minLevel = 0, rate = 0, icon = 0, membersCount = 0;
        int delta = 0;  // by how much the rating changes
        std::string language, country;
        FIELDS(id, title, minLevel, rate, icon, membersCount, delta, language, country)
    };
    std::vector<FoundClan> result;
    FIELDS(result)
};

// A clan after a change.
struct ClanChangeResponse {
    ClanGetCurrentResponse result;
    FIELDS(result)
};

// ---- Finding one

struct ClanGetCurrentRequest {
    static Sent<ClanGetCurrentResponse> Send();
};
struct ClanFindByIDRequest {
    static Sent<ClanGetCurrentResponse> Send(int clanId);
};
struct ClanFindRequest {
    // 0 for membersMax: clans of any size.
    static Sent<ClanFindResponse> Send(const std::string& title, int membersMax, int count);
};
struct ClanGetRelevantsRequest {
    static Sent<ClanFindResponse> Send();
};
struct ClanGetTopRequest {
    static Sent<ClanFindResponse> Send(bool local, int count);  // local: of the player's country
};

// ---- Making and leading one

struct ClanChangeSettingsRequest {
    struct RequestData {
        std::string description;
        int icon = 0, minLevel = 0;
        std::string language;
        bool private_ = false;
        std::string country;
    };
    static Sent<ClanChangeResponse> Send(const RequestData& data);
};
struct ClanCreateRequest {
    struct RequestData : ClanChangeSettingsRequest::RequestData {
        std::string title;
    };
    static Sent<ClanGetCurrentResponse> Send(const RequestData& data);
};
struct ClanChangePlayerRankRequest {
    static Sent<ClanGetCurrentResponse> Send(int playerId, int rank);
};
struct ClanKickPlayerRequest {
    static Sent<Response> Send(int playerId);
};

// ---- Coming and going

struct ClanJoinRequestRequest {
    static Sent<ClanChangeResponse> Send(int clanId, const std::string& text);
};
struct ClanJoinAcceptRequest {
    static Sent<Response> Send(int uid);
};
struct ClanJoinRejectRequest {
    static Sent<Response> Send(int uid);
};
struct ClanLeaveRequest {
    static Sent<Response> Send();
};

// ---- Chat and help; `type` is a row of the table of help requests

struct ClanMessageRequest {
    static Sent<Response> Send(const std::string& text);
};
struct ClanAskHelpRequest {
    static Sent<Response> Send(int type);
};
struct ClanHelpSendRequest {
    static Sent<Response> Send(int uid, int type);
};
struct ClanSendHelpRequest {  // helps a member who is known by the platform's id
    static Sent<Response> Send(int type, const std::string& pid);
};

}  // namespace game::server
