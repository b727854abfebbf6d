#pragma once
#include <string>
#include <vector>

struct OfferFaults {
    std::vector<std::string> complaints;
    // Pictures that have to be there: for what, and their names.
    std::vector<std::pair<std::string, std::string>> pictures;
};

// What keeps special offers from coming, in the tables that are loaded.
OfferFaults CheckOffers();
