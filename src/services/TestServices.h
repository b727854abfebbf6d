#pragma once
#include <filesystem>
#include <string>

namespace services {

struct Outside;

// A store, an advert network and a social network for whoever builds the game. Each is told how to answer: by whoever
// sits in front of the screen ("ask"), always the same way, or "off", which is what "" means, too.
struct TestAnswers {
    std::string store;    // pay, cancel, decline, silent, kill
    std::string adverts;  // watch, skip, fail, silent
    std::string network;  // of the social network: cancel, fail, silent, or the id of who logs in
};
// `user` is the player's folder; the books of store and network lie beside it. Throws for an answer that there isn't.
void UseTestServices(Outside& outside, const TestAnswers& answers, const std::filesystem::path& user);

}  // namespace services
