#include "services/TestServices.h"

#include <fmt/core.h>

#include "services/Outside.h"
#include "services/ads/TestAdNetwork.h"
#include "services/purchases/TestStore.h"
#include "services/social/TestNetwork.h"

namespace services {

template <class Answer, size_t N>
static Answer Find(const std::pair<const char*, Answer> (&answers)[N], const std::string& name) {
    for (auto& [known, answer] : answers)
        if (known == name) return answer;
    // A misspelt word stops here instead of quietly building without the service.
    throw std::invalid_argument(fmt::format("no stand-in answers with \"{}\"", name));
}

void UseTestServices(Outside& outside, const TestAnswers& answers, const std::filesystem::path& user) {
    using enum TestStore::Answer;
    using Advert = TestAdNetwork::Answer;
    static constexpr std::pair<const char*, TestStore::Answer> Stores[] = {
        {"ask", Ask}, {"pay", Pay}, {"cancel", Cancel}, {"decline", Decline}, {"silent", None}, {"kill", PayAndKill}};
    static constexpr std::pair<const char*, Advert> Adverts[] = {{"ask", Advert::Ask},
                                                                 {"watch", Advert::Watch},
                                                                 {"skip", Advert::Skip},
                                                                 {"fail", Advert::Fail},
                                                                 {"silent", Advert::None}};
    const auto isOn = [](const std::string& name) { return !name.empty() && name != "off"; };
    if (isOn(answers.store)) {
        // For the user folder saves/one the book is saves/one-store.json, so each player has a
        // separate one.
        const std::string name = user.filename().string() + "-store.json";
        outside.store = std::make_shared<TestStore>(user.parent_path() / name, Find(Stores, answers.store));
    }
    // No table here, since the word may also be the id of who logs in.
    if (isOn(answers.network)) {
        const std::string name = user.filename().string() + "-network";
        outside.socialNetwork = std::make_shared<TestNetwork>(user.parent_path() / name, answers.network);
    }
    if (isOn(answers.adverts)) outside.adNetwork = std::make_shared<TestAdNetwork>(Find(Adverts, answers.adverts));
}

}  // namespace services
