#pragma once
#include <string>

namespace logs {

// From now on the log shows *** in place of this text. For what lets somebody in, such as a player's login.
void Hide(const std::string& secret);

std::string WithoutSecrets(std::string text);  // the text with *** in place of all that Hide has been given

}  // namespace logs
