#pragma once
#include <gtest/gtest.h>

#include "tests/game/fakes/AuthoredGameConfig.h"

#include <string>
#include <vector>

#include "engine/base/JsonReader.h"
#include "engine/base/TypeName.h"
#include "engine/container/ContainerBuilder.h"
#include "game/common/Binding.h"
#include "game/metagame/configuration/IGameConfigProvider.h"
#include "game/metagame/configuration/data/GameConfig.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/core/IDateTimeProvider.h"
#include "game/metagame/entities/Game.h"
#include "game/metagame/entities/ISignalObserver.h"
#include "game/metagame/entities/MetagameSignals.h"
#include "game/metagame/heroes/Character.h"
#include "game/metagame/money/IResourceFlowMediator.h"
#include "game/metagame/money/ResourceTransactionData.h"
#include "game/metagame/progress/IGameMetric.h"
#include "game/metagame/progress/IGameMetricWriter.h"
#include "game/metagame/services/IContentAnalyticService.h"
#include "game/metagame/skills/Skill.h"
#include "tests/game/fakes/AuthoredGameConfig.h"
#include "tests/game/fakes/MemoryGameStateStorage.h"
#include "tests/game/fakes/TestClock.h"

namespace game {

/// The metagame's real services with a configuration written in the test, and everything they report to others.
class MetagameTest : public testing::Test {
protected:
    /// "Obtained grapple", "Cash burned 400", "Receipt GameStart"
    struct Told final : Implements<ISignalObserver, IGameMetricWriter, IResourceFlowMediator, IContentAnalyticService> {
        void WriteMetric(const IGameMetric& metric) override { Log.push_back(ShortNameOf(typeid(metric))); }
        void RecordPayment(const IPrice&, const ResourceTransactionData&) override {}
        void RecordReceipt(const IContent& content, const ResourceTransactionData& data) override {
            Log.push_back("Receipt " + ShortNameOf(typeid(content)) + " " + data.Reason.value_or("-"));
        }
        void CityCashBurned(int amount) override { Log.push_back("Burned " + std::to_string(amount)); }
        void FireAs(ServiceKey type, const void* signal) override {
            if (HasBrokenListener) throw InvalidOperationError("a listener failed");
            std::string text = NameOf(type);
            text = text.substr(text.rfind(':') + 1);
            auto add = [&]<class Signal>(const Signal*, auto describe) {
                if (type == KeyOf<Signal>()) text += " " + describe(*static_cast<const Signal*>(signal));
            };
            auto gadget = [](const GadgetSignal& s) { return std::string(*s.GadgetId.Value()); };
            add(static_cast<GadgetObtainedSignal*>(nullptr), gadget);
            add(static_cast<GadgetEquippedSignal*>(nullptr), gadget);
            add(static_cast<GadgetUnequippedSignal*>(nullptr), gadget);
            auto skill = [](const SkillSignal& s) {
                return std::string(*s.SkillId.Value()) + " " + std::to_string(s.SkillLevel);
            };
            add(static_cast<CharacterSkillObtainedSignal*>(nullptr), skill);
            add(static_cast<GadgetSkillObtainedSignal*>(nullptr), skill);
            auto character = [](const CharacterSignal& s) {
                return std::string(*s.CharacterId.Value()) + " " + std::to_string(s.CharacterLevel);
            };
            add(static_cast<CharacterObtainedSignal*>(nullptr), character);
            add(static_cast<CharacterUpgradedSignal*>(nullptr), character);
            Log.push_back(text);
        }
        std::vector<std::string> Take() { return std::exchange(Log, {}); }
        std::vector<std::string> Log;
        bool HasBrokenListener = false;
    };

    explicit MetagameTest(std::string_view config) {
        ReadJson(config, "test", Config.Config);
        ContainerBuilder containerBuilder;
        LifetimeScopeBuilder builder(containerBuilder);
        builder.BindInterfacesTo(&Config);
        builder.BindInterfacesTo(&Clock);
        builder.BindInterfacesTo(&Signals);
        builder.BindInterfacesTo(&Storage);
        for (const char* service : {"CharacterConfiguration",
                                    "CharacterSkillConfiguration",
                                    "CharacterSkinConfiguration",
                                    "ChestConfiguration",
                                    "ContentPackConfiguration",
                                    "DailyRewardConfiguration",
                                    "DefaultUnitInventoryConfiguration",
                                    "UnitInventoryViewConfiguration",
                                    "GadgetConfiguration",
                                    "GadgetSkillConfiguration",
                                    "GameConfiguration",
                                    "GameFeaturesConfiguration",
                                    "OfferConfiguration",
                                    "ShopConfiguration",
                                    "ShopProductConfiguration",
                                    "InternalStatsProvider",
                                    "CashViewService",
                                    "ResourceModel",
                                    "PriceModel",
                                    "ContentModel",
                                    "ChestModel",
                                    "CharacterSkillTreeModel",
                                    "GadgetSkillTreeModel",
                                    "CharacterPrioritizedSkillsModel",
                                    "CharacterSetFactory",
                                    "CharacterFactory",
                                    "GadgetFactory",
                                    "SkillFactory",
                                    "CharacterSkinFactory",
                                    "GameService",
                                    "ContentService",
                                    "CharacterProvider",
                                    "GadgetProvider",
                                    "GadgetService",
                                    "CharacterSkillService",
                                    "GadgetSkillService",
                                    "CharacterService",
                                    "CharacterSkinService",
                                    "OfferService",
                                    "ShopService",
                                    "PriceService",
                                    "VehiclesProgressService",
                                    "DailyRewardProvider",
                                    "DailyRewardService",
                                    "CheatService"}) {
            Binding::Install(service, builder);
        }
        Container = containerBuilder.Build();
    }

    template <class T> T& Get() { return *Container->Resolve<T>(); }
    GameState& Saved() { return *Storage.Get(); }
    game::Game Game() { return game::Game(Storage.Get()); }
    template <class Call> static std::string Failure(Call call) {
        try {
            call();
            return "";
        } catch (const Error& error) {
            return error.what();
        }
    }

    AuthoredGameConfig Config;
    TestClock Clock;
    Told Signals;
    MemoryGameStateStorage Storage;
    std::unique_ptr<IObjectResolver> Container;
};

}  // namespace game
