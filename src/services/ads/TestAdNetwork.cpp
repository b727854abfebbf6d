/*
 * Plays an advert network that answers as it was told. Initializing and loading are answered
 * through _later; a show ends by the chosen answer, or by what showAdvert hands back.
 */
#include "services/ads/TestAdNetwork.h"

#include "services/Outside.h"

namespace services {

using What = AdNetwork::Report::What;

void TestAdNetwork::Tell(const Report& report) const {
    if (_listener) _listener(report);
}

void TestAdNetwork::Initialize(const std::string&, const std::string&, std::function<void()> onDone) {
    _later.Add(std::move(onDone));
}

void TestAdNetwork::Load(const std::string& unit, EAdType) {
    _later.Add([this, unit] {
        _loaded.insert(unit);
        Tell({What::Loaded, unit});
    });
}

void TestAdNetwork::Show(const std::string& unit) {
    _loaded.erase(unit);
    if (const auto& show = Outside::Instance()->showAdvert; answer == Answer::Ask && show) {
        Tell({What::Displayed, unit});
        return show([this, unit](Outside::AdvertEnd end) {
            // Indexed by AdvertEnd, so the order must match: Skipped is 1 and gives Skip.
            static constexpr Answer Ends[] = {Answer::Watch, Answer::Skip, Answer::Fail};
            End(unit, Ends[static_cast<size_t>(end)]);
        });
    }
    // Ask without anybody to ask counts as Watch. None reports nothing, not even Displayed, which
    // leaves the end to the caller's own timer.
    _later.Add([this, unit, chosen = answer == Answer::Ask ? Answer::Watch : answer] {
        if (chosen == Answer::Watch || chosen == Answer::Skip) Tell({What::Displayed, unit});
        End(unit, chosen);
    });
}

void TestAdNetwork::End(const std::string& unit, Answer chosen) {
    if (chosen == Answer::None) return;
    if (chosen == Answer::Fail) return Tell({What::DisplayFailed, unit, "as was wished"});
    if (chosen == Answer::Watch) {
        // The reward has to come before Hidden, at which Ads decides between watched and skipped.
        Tell({What::RewardReceived, unit});
        Tell({.what = What::RevenuePaid, .unit = unit, .revenue = 0.0123, .precision = "test", .network = "test"});
    }
    Tell({What::Hidden, unit});
}

}  // namespace services
