/*
 * Keeps the player's frames in his document and ties them to store packs of the Bound type. Init
 * tells Purchases how to recognise such a pack and what to do once it is paid: the frame whose
 * bankId matches is chosen, and thereby owned. Purchases has to exist by then, and ReloadData must
 * have set _data before frames are read or changed.
 */
#include "game/meta/profile/FramesController.h"

#include "game/library/ControlLibrary.h"
#include "game/library/social/FramesLibrary.h"
#include "game/meta/profile/Owned.h"
#include "game/meta/purchases/Purchases.h"
#include "game/player/document/PlayerData.h"
#include "services/analytics/GameAnalyticsController.h"
#include "services/analytics/Records.h"

namespace game::meta {

using services::GameAnalyticsController;

bool FramesController::IsFrameOwned(int id) const { return IsOwned(_data->frames, id); }
bool FramesController::IsFrameChosen(int id) const {
    return std::ranges::any_of(_data->frames, [id](const auto& item) { return item.id == id && item.isChosen; });
}
int FramesController::GetActiveFrameId() const { return GetChosen(_data->frames); }

void FramesController::ChangeFramesData(int id) {
    Choose(_data->frames, id);
    DispatchInternalDataChanged();
}

void FramesController::AddFramesData(int id, bool setToDefault) {
    _data->frames.push_back({.id = id});
    if (setToDefault) ChangeFramesData(id);
}

void FramesController::AddDefaultFrame() {
    const int id = library::ControlLibrary::Instance()->Client()->defaultFrameID;
    // An id of 0 or less means that there is no default frame, and the test for ownership makes
    // repeated calls harmless.
    if (id <= 0 || IsFrameOwned(id)) return;
    AddFramesData(id, GetActiveFrameId() == 0);
    // Needed when another frame is worn: the new one is then only added, and AddFramesData tells
    // nobody.
    DispatchInternalDataChanged();
}

void FramesController::ReloadData(player::PlayerData& newData) { _data = &newData.framesData; }

void FramesController::Init() {
    // Gives 0 if no frame belongs to the pack. The isThere handler below turns that into a pack
    // without goods, so the choice is never made with 0.
    const auto find = [](const library::BankLibItem& item) {
        for (const auto& frame : library::FramesLibrary::Instance()->EnumerateItems())
            if (frame->bankId == item.id) return frame->id;
        return 0;
    };
    // The search is copied into both handlers, because they are called long after Init has
    // returned.
    const auto choose = [this, find](const library::BankLibItem& item, bool) {
        GameAnalyticsController::LogEvent(
            services::ProfileMetaData({.status = "buy_frame", .bank_id = static_cast<uint32_t>(item.id)}));
        ChangeFramesData(find(item));
    };
    Purchases::Instance()->Tell(shared::BankType::Bound,
                                {.note = choose, .isThere = [find](const auto& item) { return find(item) != 0; }});
    // OnSold comes at the end of a handover, so this record follows the one for buying the frame.
    _sold = Purchases::Instance()->OnSold.Add([](const library::BankLibItem& item) {
        if (item.type == shared::BankType::Bound)
            GameAnalyticsController::LogEvent(services::ProfileMetaData({.status = "change_frame"}));
    });
}

}  // namespace game::meta
