/*
 * Sends the calls for the gifts between players: listing, removing, clearing, sending and
 * receiving. Two kinds of number are in use, `mailId` for removing and `libItemId` for the kind of
 * gift.
 */
#include "game/server/requests/Mail.h"

namespace game::server {

Sent<MailGetResponse> MailGetRequest::Send() { return SendRequest<MailGetResponse>("mail.get"); }

// Answers in the same form as `MailGetRequest`, so one handler can take both.
Sent<MailGetResponse> MailRemoveRequest::Send(int mailId) {
    return SendRequest<MailGetResponse>("mail.remove", {{"mailId", Text(mailId)}});
}

Sent<Response> MailClearRequest::Send() { return SendRequest<Response>("mail.clear"); }

Sent<MailSendResponse> MailSendRequest::Send(int libItemId, const std::string& platformId) {
    return SendRequest<MailSendResponse>("mail.send", {{"id", Text(libItemId)}, {"to", platformId}});
}

Sent<Response> MailReceiveRequest::Send(int libItemId, const std::string& platformId) {
    return SendRequest<Response>("mail.receiveMail", {{"id", Text(libItemId)}, {"from", platformId}});
}

}  // namespace game::server
