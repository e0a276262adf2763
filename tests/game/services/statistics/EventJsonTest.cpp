#include "game/services/statistics/EventJson.h"

#include <gtest/gtest.h>

#include <limits>

namespace game {
namespace {

TEST(EventJson, KeepsTheOrderAndIsPlainAscii) {
    const auto inner = std::make_shared<EventData>(EventData{{"X", 1.5f}, {"Y", 0.12345678901}, {"A", EventValue()}});
    const auto list = std::make_shared<EventList>(EventList{"a", 2, std::make_shared<EventList>(EventList{true})});
    const EventData data{{"Z", std::int64_t{1} << 40},
                         {"Text", "\"\\\n\x01 é 😀"},
                         {"Map", inner},
                         {"List", list},
                         {"Texts", std::vector<std::string>{}},
                         {"NoNumber", std::numeric_limits<float>::infinity()}};
    EXPECT_EQ(
        ToJson(data),
        "{\"Z\":1099511627776,\"Text\":\"\\\"\\\\\\n\\u0001 \\u00e9 \\ud83d\\ude00\","
        "\"Map\":{\"X\":1.5,\"Y\":0.12345678901,\"A\":null},\"List\":[\"a\",2,[true]],\"Texts\":[],\"NoNumber\":0}");
}

}  // namespace
}  // namespace game
