#include "game/player/storage/GamePrefsStorage.h"

namespace game::player {

// Only a build with the same password and salt reads what this one has written: both are settings of the build.
static std::unique_ptr<core::ICrypter> CreateCrypter() {
    static constexpr int AES_ITERATIONS = 4;
    return std::make_unique<core::Aes>(core::AesConfig{DOCUMENT_PASSWORD, DOCUMENT_SALT, AES_ITERATIONS});
}

GamePrefsStorage::GamePrefsStorage() : PlayerPrefsStorage(CreateCrypter()) {}

}  // namespace game::player
