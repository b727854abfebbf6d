#include "game/server/StaticContentUtil.h"

#include "base/Log.h"
#include "game/server/RequestController.h"

namespace game::server {

static constexpr size_t LongestText = 64u << 20;

std::unique_ptr<engine::HttpCall> StaticContentUtil::LoadTextAsync(
    const std::string& subUrl, float timeout, std::function<void(const std::optional<std::string>&)> onDone) {
    const std::string url = RequestController::Instance()->GetFullStaticUrl(subUrl);
    logs::Info("FULL URL: {}", url);
    return engine::Http::Instance()->Send({.url = url, .timeout = timeout, .limit = LongestText},
                                          [url, onDone = std::move(onDone)](const engine::HttpAnswer& answer) {
                                              if (answer.outcome == engine::HttpAnswer::Outcome::Success)
                                                  return onDone(answer.body);
                                              logs::Error("url loading failed: {}: {}", url, answer.error);
                                              onDone({});
                                          });
}

}  // namespace game::server
