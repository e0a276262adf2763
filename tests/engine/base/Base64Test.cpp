#include "engine/base/Base64.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Base64, PadsAndRejects) {
    const std::pair<std::string, std::string> cases[] = {{"", ""},
                                                         {"f", "Zg=="},
                                                         {"fo", "Zm8="},
                                                         {"foo", "Zm9v"},
                                                         {"foob", "Zm9vYg=="},
                                                         {"\xFB\xFF", "+/8="},
                                                         {"fooba", "Zm9vYmE="}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(Base64::Encode(bytes), text);
        EXPECT_EQ(Base64::Decode(text), bytes);
    }
    for (const char* text : {"Zg=", "Zg", "Z===", "Zm 9", "=Zg=", "Zg==Zg=="}) {
        EXPECT_EQ(Base64::Decode(text), std::nullopt) << text;
    }
}

}  // namespace
}  // namespace engine
