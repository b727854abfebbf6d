#pragma once
#include <string>

namespace logs {

// From now on no entry of the log shows it: it reads *** there. For what lets somebody in, such as a player's login.
void Hide(const std::string& secret);

std::string WithoutSecrets(std::string text);  // the same for what is shown elsewhere

}  // namespace logs
