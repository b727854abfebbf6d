#pragma once
#include <map>
#include <string>

#include "base/Event.h"
#include "game/player/document/OfferData.h"

// What offers do while time passes: a line for each that comes or goes.
class Diary {
public:
    Diary();
    void Look();  // looks at all offers, and notes those that have gone since the last look
    const std::string& Text() const { return _text; }

private:
    void Write(const std::string& line);

    std::map<game::shared::BankType, game::player::SpecialOfferItem> _standing;
    std::string _text;
    Subscription _begins;
};
