#include "game/start/ConfigData.h"

#include <gtest/gtest.h>

#include <memory>
#include <vector>

#include "engine/base/JsonReader.h"
#include "game/activities/freeplay/FreePlayStatusConfig.h"
#include "game/common/configs/ConfigProviderService.h"

namespace {

using namespace game;

TEST(ConfigDataTest, EveryObjectCanBeMadeFromDataAndIsFoundByItsType) {
    std::vector<std::unique_ptr<void, void (*)(void*)>> objects;
    ConfigData data;
    for (const Member& member : TypeOf<ConfigData>().Members()) {
        const Type& type = member.GetType().Holder->Element();
        if (type.Name() == "SceneObject") continue;
        void* object = type.Create();
        ASSERT_NE(object, nullptr) << member.Name;
        objects.emplace_back(object, type.Class->Free);
        JsonReader(type.Kind == TypeKind::List ? "[]" : "{}", std::string(member.Name)).Read(type, object);
        member.GetType().Holder->Set(reinterpret_cast<char*>(&data) + member.Offset, object);
    }
    EXPECT_EQ(data.Entries().size(), objects.size()) << "one was forgotten there: nobody could ask for it";

    ConfigProviderService provider(data.Entries());
    IConfigProviderService& configs = provider;
    EXPECT_EQ(configs.Get<FreePlayStatusConfig>(), data.FreePlayStatusConfig);
}

}  // namespace
