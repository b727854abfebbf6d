/*
 * Declares the call that fills a record's device fields.
 */
#pragma once

namespace services {

class GameEventData;

void DescribeDevice(GameEventData& record);

}  // namespace services
