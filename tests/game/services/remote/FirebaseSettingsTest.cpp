#include "game/services/remote/FirebaseSettings.h"

#include <gtest/gtest.h>

#include "engine/base/Vector.h"

namespace remote_settings_test {
using namespace engine;

struct Shop {
    int Price = 3;
    std::string Title = "x";
    std::vector<int> Levels{1, 2};
    Vector2 Place{1, 2};
    std::vector<std::string> Names{"left out"};
    DESCRIBED(Shop)
};
struct Weather {
    DESCRIBED(Weather)
};
struct AllSettings {
    Shop* FirstShop = nullptr;
    Shop* SecondShop = nullptr;
    Weather Rain;
    DESCRIBED(AllSettings)
};
DESCRIBE(Shop, Price, Title, Levels, Place, Names)
DESCRIBE(Weather)
DESCRIBE(AllSettings, FirstShop, SecondShop, Rain)

TEST(FirebaseSettings, WritesAndReadsWhatItKnows) {
    Shop shop;
    EXPECT_EQ(game::FirebaseSettings::GetSettings(shop), R"({"Price":3,"Title":"x","Levels":[1,2],"Place":[1,2]})");
    game::FirebaseSettings::ParseData(shop, R"({"Price": 4, "Names": ["new"], "New": {}, "Levels": [7], "Title": 5})");
    EXPECT_EQ(shop.Price, 4);
    EXPECT_EQ(shop.Levels, std::vector<int>{7});
    EXPECT_EQ(shop.Title, "x");
    EXPECT_EQ(shop.Names.at(0), "left out");
}

TEST(FirebaseSettings, NamesTypesAfterTheFirstFieldThatHasThem) {
    game::FieldNameConverter names(TypeOf<AllSettings>());
    EXPECT_EQ(names.Name(TypeOf<Shop>()), "v3_FirstShop");
    EXPECT_EQ(names.Name(TypeOf<int>()), "none");
    EXPECT_EQ(names.TypeOfName("v3_Rain"), &TypeOf<Weather>());
    EXPECT_EQ(names.TypeOfName("v3_SecondShop"), nullptr);
}

}  // namespace remote_settings_test
