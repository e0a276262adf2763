#include "engine/base/Format.h"

#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "engine/base/SubscribeToBoth.h"

namespace engine {
namespace {

TEST(FormatTest, FillsAuthoredPatterns) {
    struct Case {
        std::string Is, Wanted;
    };
    for (const Case& c : {
             Case{Format("Can't find {0} with id {1}", "offer", std::string("a")), "Can't find offer with id a"},
             {Format("<color=#{1}>{0}</color>", 5, "FF0000"), "<color=#FF0000>5</color>"},
             {Format("{0:00}:{1:00}:{2:00}", 6, 0, 123), "06:00:123"},
             {Format("{0:D1}:{1:D2}", 0, 7), "0:07"},
             {Format("{0,4}/{1}|{0,-4}|{2,3}", 12, 3, "é"), "  12/3|12  |  é"},
             {Format("x{0:0.0} {1:0.00}", 0.25f, 2.345f), "x0.3 2.35"},
             {Format("{0:F0}% {1:F1} {0:F2}", 99.5f, -0.04f), "100% 0.0 99.50"},
             {Format("{0:N0} {1:N0} {2:N1} {3:#,##0}", 1234567, -999, 1234.56, 1000), "1,234,567 -999 1,234.6 1,000"},
             {Format("{0:0}M {1:#.##} {2:0.0#}", 2.5f, 0.5f, 3), "3M .5 3.0"},
             {Format("{{{0}}} {1}", true, -1), "{True} -1"},
             {ToText(3.0f) + " " + ToText(2.5f) + " " + ToText(1 / 3.0f) + " " + ToText(0.1) + " " + ToText(1e10f),
              "3 2.5 0.3333333 0.1 1E+10"},
         }) {
        EXPECT_EQ(c.Is, c.Wanted);
    }
    for (const char* wrong : {"{0", "0}", "{1}", "{x}", "{0,x}", "{}", "{99999999999999999999}"}) {
        EXPECT_THROW(Format(wrong, 1), ArgumentError) << wrong;
    }
}

TEST(ReactivePropertyTest, TwoCanBeObservedTogether) {
    struct Heard : Lifetime {
        std::string Text;
    } heard;
    ReactiveProperty<int> stars{2};
    {
        ReactiveProperty<bool> isHome{true};
        Subscription both = SubscribeToBoth<int, bool>(
            stars, isHome, {&heard, [&](const int& a, const bool& b) { heard.Text += Format("{0}{1} ", a, b); }});
        isHome.SetValue(false);
        stars.SetValue(3);
        both.End();
        stars.SetValue(4);
        both =
            SubscribeToBoth<int, bool>(stars, isHome, {&heard, [&](const int& a, const bool&) { stars.SetValue(a); }});
    }
    stars.SetValue(5);
    EXPECT_EQ(heard.Text, "2True 2False 3False ");
}

}  // namespace
}  // namespace engine
