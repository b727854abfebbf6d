#pragma once
#include <string>
#include <string_view>

#include "base/Json.h"

namespace devserver {

// What "stat.send" has brought: "3 records: levels start, meta open, meta play"; behind it what is wrong with their
// keys. The tables have these keys: "common" for all, then those of a table, and of one status or type in it. A key
// that ends in "?" may be missing.
std::string DescribeRecords(std::string_view message, const Json& tables);

}  // namespace devserver
