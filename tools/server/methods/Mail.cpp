// Gifts that players send each other.
#include "server/methods/Methods.h"

namespace devserver {

// The mail's number comes from the counter that the whole world shares, and its time is in
// seconds. The sender is only read, so it needn't be a player of the world.
void SendGift(Context& context, Player& to, const Player& from, int kind) {
    to.mails.push_back({context.NewId(), kind, from.PublicId(), from.nickName, context.Now()});
}

namespace {

Json Mailbox(const Player& player) { return Json::Record{{"userMail", json::Write(player.mails)}}; }

Json Get(Context& context) { return Mailbox(context.Caller()); }

Json Send(Context& context) {
    // An unknown receiver doesn't refuse the call: the answer is a false "result", and no mail
    // number is used up.
    Player* to = context.world.FindPublic(context.call.Text("to"));
    if (to) SendGift(context, *to, context.Caller(), context.call.Number("id"));
    return Json::Record{{"result", to != nullptr}};
}

// From somebody who needn't exist, for developers.
Json Receive(Context& context) {
    const Player* from = context.world.FindPublic(context.call.Text("from"));
    // Both branches yield a temporary Player, which lives until SendGift has returned. An unknown
    // sender is thus a default one.
    SendGift(context, context.Caller(), from ? *from : Player(), context.call.Number("id"));
    return Json::Record{};
}

Json Remove(Context& context) {
    Player& player = context.Caller();
    const int id = context.call.Number("mailId");
    // A number that no mail has removes nothing, and the mailbox is still the answer.
    std::erase_if(player.mails, [id](const Mail& mail) { return mail.mailId == id; });
    return Mailbox(player);
}

Json Clear(Context& context) {
    context.Caller().mails.clear();
    return Json::Record{};
}

}  // namespace

const Methods MailMethods{{"mail.get", Get},
                          {"mail.send", Send},
                          {"mail.receiveMail", Receive},
                          {"mail.remove", Remove},
                          {"mail.clear", Clear}};

}  // namespace devserver
