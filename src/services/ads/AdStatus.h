#pragma once

namespace services {

enum class EAdType { None = 0, Rewarded = 1, Banner = 2, Interstitial = 3 };

// What has become of an advert. `Failed`, `Skipped` and `Watched` are its end.
enum class EAdStatus { NotAvailable = 0, Available = 1, Started = 2, Failed = 3, Skipped = 4, Watched = 5 };

}  // namespace services
