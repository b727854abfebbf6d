#pragma once
#include "game/server/RequestController.h"
#include "game/shared/UserData.h"

namespace game::server {

// Gifts that players send each other. `libItemId` is the kind: a row of the table of mails.

struct MailGetResponse {
    std::vector<shared::UserMail> userMail;
    FIELDS(userMail)
};
struct MailGetRequest {
    static Sent<MailGetResponse> Send();
};
struct MailRemoveRequest {
    static Sent<MailGetResponse> Send(int mailId);
};
struct MailClearRequest {
    static Sent<Response> Send();
};

struct MailSendResponse {
    bool result = false;
    FIELDS(result)
};
struct MailSendRequest {
    static Sent<MailSendResponse> Send(int libItemId, const std::string& platformId);
};
// For developers: as if that player had sent it.
struct MailReceiveRequest {
    static Sent<Response> Send(int libItemId, const std::string& platformId);
};

}  // namespace game::server
