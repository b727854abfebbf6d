// Which offers are on, and which would come next.
#include "devtools/hud/FormWidget.h"
#include "engine/device/Outside.h"
#include "game/meta/offers/SpecialOffersController.h"

namespace devtools {
namespace {

// The separator follows the last id too: 3 and 7 give "3, 7, " after the heading. With no ids the
// heading stands alone.
std::string ListOf(std::string text, const std::vector<int>& ids) {
    for (int id : ids) text += std::to_string(id) + ", ";
    return text;
}
std::string Active() {
    return ListOf("Active bank id's: ", game::meta::SpecialOffersController::Instance()->ActiveOfferIds());
}
std::string Queue() {
    return ListOf("Bank id's in queue: ", game::meta::SpecialOffersController::Instance()->InactiveOffersIds());
}

// The panel's text is set when it opens, while Copy asks the controller again at the press. The
// copied lists may therefore be newer than those on the screen.
const NewTool bank{{.name = "Bank",
                    .title = "Offers",
                    .group = Group::Cheats,
                    .isVisible = InGame,
                    .buttons = {{"Copy", Then::ClosePanel,
                                 [] { engine::Outside::Instance()->clipboard->Copy(Active() + " | " + Queue()); }},
                                Cancel()},
                    .onOpen = [](FormWidget& panel) { panel.SetText(Active() + "\n" + Queue()); }}};

}  // namespace
}  // namespace devtools
