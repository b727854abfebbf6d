/*
 * Looks through the loaded bank, bankType and market tables for reasons why a special offer
 * wouldn't come or would bring nothing. OfferRules::Run checks the kinds, then each pack that is
 * an offer, then the piggy banks and the pairs; all of these add to the one _faults, which Run
 * moves out, so an object of it serves for one run. Pictures aren't looked up here: their names
 * are handed back for a caller who has the bundles.
 */
#include "check/OfferCheck.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "game/library/shop/BankLibrary.h"
#include "game/library/shop/MarketLibrary.h"
#include "game/meta/offers/PackSpecialOfferControllers.h"

using namespace game::library;
using game::shared::BankType;

namespace {

using OfferRow = Row<BankLibItem>;

class OfferRules {
public:
    OfferFaults Run() {
        CheckKinds();
        for (const OfferRow& pack : BankLibrary::Instance()->EnumerateItems())
            if (IsOffer(pack->type)) CheckPack(*pack);
        CheckJars();
        CheckPairs();
        return std::move(_faults);
    }

private:
    static bool IsOffer(BankType type) {
        using enum BankType;
        // Rows of other kinds are passed over by CheckPack.
        return type == TurnsAction || type == WithImage || type == Piggy || type == Single;
    }
    void Complain(const char* table, int id, const std::string& what) {
        _faults.complaints.push_back(fmt::format("{} {}: {}", table, id, what));
    }

    // Or it depends on which came first whether both can stand at once.
    void CheckKinds() {
        for (auto& kind : BankTypeLibrary::Instance()->EnumerateItems())
            for (BankType other : kind->incompatibility) {
                const auto row = BankTypeLibrary::Instance()->GetItem(other);
                // The ids of bankType are values of BankType, hence the casts. If kind 3 lists 5,
                // the row of 5 has to list 3; having no row for 5 brings the same complaint.
                if (!row || std::ranges::count(row->incompatibility, static_cast<BankType>(kind->id)) == 0)
                    Complain("bankType", kind->id, fmt::format("shuts out {}, which doesn't shut it out", int(other)));
            }
    }

    void CheckPack(const BankLibItem& pack) {
        if (!BankTypeLibrary::Instance()->GetItem(pack.type))
            Complain("bank", pack.id, "it never comes: bankType has no row for its kind");
        if (const auto first = game::meta::FindPackThatShutsOut(pack))
            Complain("bank", pack.id, fmt::format("it never comes: {} comes first", first->id));
        if (pack.duration <= 0) Complain("bank", pack.id, "it never stands: it has no duration");
        // A piggy bank may have an empty drop; CheckJars looks at its currency fields instead.
        if (pack.drop.empty() && pack.type != BankType::Piggy) Complain("bank", pack.id, "it brings nothing");
        if (pack.type == BankType::Single) NeedPictures(pack, {"icon"});
        if (pack.type == BankType::WithImage)
            NeedPictures(pack, {"icon", "fullArt", "comics_1_ver", "comics_1_hor", "comics_2_ver", "comics_2_hor",
                                "comics_3_ver", "comics_3_hor"});
    }

    void NeedPictures(const BankLibItem& pack, std::initializer_list<const char*> names) {
        const auto bundle = pack.Bundle();
        // One complaint stands for all the pictures, since without a title none of their names can
        // be made.
        if (!bundle) return Complain("bank", pack.id, "it never comes: it has no bundle of pictures");
        // Pack 7 with a bundle titled "sale" gives the place "bank 7" and the name "sale/icon".
        for (const char* name : names)
            _faults.pictures.emplace_back(fmt::format("bank {}", pack.id), fmt::format("{}/{}", bundle->title, name));
    }

    void CheckJars() {
        const auto jars = BankLibrary::Instance()->GetItemsByType(BankType::Piggy);
        for (const OfferRow& jar : jars) {
            // With no piggy banks the loop doesn't run, so front() isn't asked of an empty list.
            if (jar != jars.front()) Complain("bank", jar->id, "only the first piggy bank comes");
            // Equal bounds will do: 100 and 100 with coef 1 pass, 100 and 99 don't.
            if (jar->minCurrency <= 0 || jar->maxCurrency < jar->minCurrency || jar->coef <= 0)
                Complain("bank", jar->id, "minCurrency, maxCurrency and coef don't make a piggy bank");
        }
    }

    // They are paired in the order of their bundles, so that a single one shuts out all behind it.
    void CheckPairs() {
        std::map<int, std::vector<OfferRow>> packs;
        for (const OfferRow& pack : BankLibrary::Instance()->GetItemsByType(BankType::WithImage))
            packs[pack->bundle].push_back(pack);
        // Targeting is compared by the JSON it is written as, so a difference in any written field
        // counts.
        const auto wishes = [](const OfferRow& pack) { return json::Write(pack->targeting).Write(); };
        for (auto& [bundle, pair] : packs) {
            // A bundle gets into the map only together with a pack, so front() has something to
            // give.
            const int id = pair.front()->id;
            // The targeting is compared only where there are exactly two, as pair[1] might not
            // exist otherwise.
            if (pair.size() != 2)
                Complain("bank", id, fmt::format("two packs have to share bundle {}, not {}", bundle, pair.size()));
            else if (wishes(pair[0]) != wishes(pair[1]))
                Complain("bank", id, fmt::format("its targeting isn't that of its partner {}", pair[1]->id));
            if (!MarketLibrary::Instance()->GetItemByBundle(pair.front()->Bundle().get()))
                Complain("bank", id, fmt::format("market has no row for its bundle {}", bundle));
        }
    }

    OfferFaults _faults;
};

}  // namespace

OfferFaults CheckOffers() { return OfferRules().Run(); }
