#pragma once
#include "engine/draw/Sprite.h"
#include "game/shared/Rewards.h"

namespace game::player {

// One thing of a reward: so many of a currency or a boost, lives, or minutes in which none is lost.
struct DropItem {
    static constexpr int CURRENCY_DROP = shared::DropData::CURRENCY, BOOST_DROP = shared::DropData::BOOST,
                         LIVES_DROP = shared::DropData::LIVES, INFINITE_LIVES_DROP = shared::DropData::INFINITE_LIVES;
    enum class PreviewSize { VerySmall = 0, Small = 1, Normal = 2 };

    int type = 0, id = 0, value = 0;
    std::string valueText;  // the value as a text, such as "x5" or "12K", as it was when the item was made

    engine::SpritePtr GetPreview(PreviewSize size) const;
    int Turns() const;  // how many more turns it gives in a level
    // How much it is, as players read it: "x5" with an "x" ahead, but "+5" turns, and "60m" of endless lives.
    std::string Amount(const std::string& ahead) const;
};
DropItem MoneyDropItem(int currencyID, int count, const std::string& prefix = {});
DropItem BoostDropItem(int boostID, int count, const std::string& prefix = {});
DropItem LivesDropItem(int livesCount);
DropItem InfiniteLivesDropItem(int duration);

// A reward, as it is granted and shown. Its parts can be taken out one by one, as they reach the player.
struct Drops {
    std::vector<DropItem> money, boosts;
    DropItem lives = LivesDropItem(0), infiniteLives = InfiniteLivesDropItem(0);

    Drops() = default;
    // Both constructors throw for kinds that are no reward.
    explicit Drops(const std::vector<shared::DropData>& dropDatas);
    explicit Drops(const std::vector<DropItem>& dropItems);
    static Drops CreateMoneyDrop(int hardCount);
    // Whether this version knows all of these rewards. Tables of a later one may have another kind, or a thing without
    // a picture.
    static bool AreKnown(const std::vector<shared::DropData>& dropDatas);

    // The part of that currency; an item with the value 0 if there is none.
    DropItem GetMoneyDropByCurrencyId(int currencyId) const;
    int GetHard() const { return GetMoneyDropByCurrencyId(shared::HardCurrency).value; }
    int GetBoostDropCount(int boostId) const;
    bool IsEmpty() const;
    std::vector<DropItem> Items() const;  // all that is in it, in the order in which it is shown
    void AddUpDropPart(const DropItem& part) { ChangeItem(part, part.value); }
    void SubstractDropPart(const DropItem& part) { ChangeItem(part, -part.value); }

private:
    void ChangeItem(const DropItem& part, int delta);
};

}  // namespace game::player
