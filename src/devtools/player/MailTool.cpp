// A gift to another player, whether that one is a friend or not.
#include "base/Log.h"
#include "base/Text.h"
#include "devtools/hud/FormWidget.h"
#include "game/meta/mail/MailController.h"

namespace devtools {
namespace {

Press Send(const char* title, int kind) {
    return {title, Then::CloseAll, [kind](FormWidget& panel) -> Refusal {
                const std::string player(text::Trim(panel.Typed("Platform id")));
                auto& mail = *game::meta::MailController::Instance();
                if (player.empty()) return "To whom?";
                if (!mail.CheckCanSend(kind, player)) return "This player has got one today";
                mail.SendMail(kind, player, [] {
                    logs::Warning("Письмо ушло успешно. Так сервер во всяком случае сказал, а так хз");
                });
                return {};
            }};
}

// As if that player had sent it; nobody has to.
void Receive(FormWidget& panel) {
    game::meta::MailController::Instance()->GetDebugMail(1, std::string(text::Trim(panel.Typed("Platform id"))));
}

const NewTool sendMail{
    {.name = "SendMail",
     .title = "Send mail",
     .group = Group::Cheats,
     .isVisible = InGame,
     .fields = {{"Platform id"}},
     .buttons = {Send("Lives", 1), Send("Turns", 2), {"Get a life", Then::CloseAll, Receive}, Cancel(Then::CloseAll)}}};

}  // namespace
}  // namespace devtools
