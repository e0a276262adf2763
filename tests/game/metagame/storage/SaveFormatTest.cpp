#include "game/metagame/storage/SaveFormat.h"

#include <gtest/gtest.h>

#include <cstring>

#include "engine/base/JsonWriter.h"
#include "engine/base/MessagePack.h"
#include "game/metagame/core/ContentItem.h"
#include "game/metagame/core/Contents.h"
#include "game/metagame/state/GameState.h"
#include "game/metagame/storage/GameStateSerializer.h"

namespace game {
namespace {

std::string Hex(std::string_view bytes) {
    std::string text;
    char code[4];
    for (unsigned char byte : bytes) {
        std::snprintf(code, sizeof(code), "%02X ", byte);
        text += code;
    }
    if (!text.empty()) text.pop_back();
    return text;
}
std::string Bytes(std::string_view hex) {
    std::string bytes;
    for (std::size_t i = 0; i < hex.size(); i += 3) {
        bytes += static_cast<char>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    }
    return bytes;
}
template <class T> std::string Saved(const T& value) {
    MessagePackWriter writer;
    WriteSaved(TypeOf<T>(), &value, writer);
    return Hex(writer.Bytes());
}
template <class T> T Loaded(std::string_view hex) {
    std::string bytes = Bytes(hex);
    MessagePackReader reader(bytes);
    T value{};
    ReadSaved(TypeOf<T>(), &value, reader);
    EXPECT_TRUE(reader.IsAtEnd()) << hex;
    return value;
}
/// Checks the bytes of a value, and that they give the same value again.
template <class T> void Expect(const T& value, std::string_view hex) {
    EXPECT_EQ(Saved(value), hex);
    EXPECT_EQ(Saved(Loaded<T>(hex)), hex);
}
using AnyResource = std::shared_ptr<IResource>;
using AnyContent = std::shared_ptr<IContent>;

TEST(SaveFormat, HasTheseBytes) {
    Expect(127, "7F");
    Expect(128, "CC 80");
    Expect(256, "CD 01 00");
    Expect(65536, "CE 00 01 00 00");
    Expect(-32, "E0");
    Expect(-33, "D0 DF");
    Expect(-129, "D1 FF 7F");
    Expect(-32769, "D2 FF FF 7F FF");
    Expect(std::int64_t{1} << 32, "CF 00 00 00 01 00 00 00 00");
    Expect(-(std::int64_t{1} << 32), "D3 FF FF FF FF 00 00 00 00");
    Expect(true, "C3");
    Expect(0.5f, "CA 3F 00 00 00");
    Expect(0.5, "CB 3F E0 00 00 00 00 00 00");
    Expect(std::optional<std::string>(), "C0");
    Expect(std::optional<std::string>(""), "A0");
    Expect(TimeSpan::FromSeconds(600), "CF 00 00 00 01 65 A0 BC 00");
    Expect(DateTime{}, "C7 0C FF 00 00 00 00 FF FF FF F1 88 6E 09 00");
    Expect(DateTime::FromDate(2026, 1, 1), "D6 FF 69 55 B9 00");
    Expect(DateTime::FromDate(2026, 1, 1) + TimeSpan{5}, "D7 FF 00 00 07 D0 69 55 B9 00");

    Expect(CharacterId("hero"), "91 A4 68 65 72 6F");
    Expect(CharacterId(""), "91 A0");
    Expect(CharacterId(), "C0");
    EXPECT_EQ(Saved(CharacterId::WithoutValue()), "C0");
    Expect(Rarity::Epic, "08");
    Expect(SkillState{SkillId("s1"), 2}, "82 A2 49 64 91 A2 73 31 A5 4C 65 76 65 6C 02");

    Expect(Cash(250), "91 CC FA");
    Expect(CharacterParts(CharacterId("hero"), 3), "92 03 91 A4 68 65 72 6F");
    Expect(AnyResource(std::make_shared<Cash>(250)), "92 D2 00 00 00 01 91 CC FA");
    Expect(AnyContent(std::make_shared<ResourceContent>(std::make_shared<Cash>(250))),
           "92 D2 00 00 00 08 91 92 D2 00 00 00 01 91 CC FA");
    Expect(AnyContent(std::make_shared<CharacterRandomSkillContent>()), "92 D2 00 00 00 01 90");
    EXPECT_EQ(Saved(AnyContent(std::make_shared<VehicleContent>(VehicleId("car")))), "C0");  // its kind has no number
    EXPECT_EQ(Saved(AnyResource(std::make_shared<InterstitialAdToken>(1))), "C0");
    Expect(ContentItem(std::make_shared<HealContent>(5), Rarity::Rare, true), "93 92 D2 00 00 00 05 91 05 04 C3");

    EquippedItemsState equipped;
    equipped.Items[CustomizationItemType::Suit] = CustomizationItemId("x");
    equipped.Items[CustomizationItemType::Head] = CustomizationItemId("y");
    Expect(equipped, "81 A5 49 74 65 6D 73 82 CD 01 00 91 A1 78 04 91 A1 79");
    DistrictProgressionState district;
    EXPECT_EQ(Saved(district).substr(0, 39), "85 AA 44 69 73 74 72 69 63 74 49 64 C0 ");  // its own members come first
    EXPECT_NE(Saved(InternalStatsState()).find("D9 24 52 65 77 61 72 64 65 64 41 64"), std::string::npos);
}

TEST(SaveFormat, ReadsSavesOfOtherVersions) {
    // kinds' numbers in any form; removed kinds; added and removed members
    EXPECT_EQ(Loaded<AnyResource>("92 01 91 CC FA")->ToString(), "Cash:250");
    EXPECT_EQ(Loaded<AnyResource>("92 07 91 CC FA"), nullptr);
    EXPECT_TRUE(Loaded<CharacterParts>("92 00 C0").CharacterId.IsMissing());
    EXPECT_FALSE(Loaded<GadgetContent>("91 91 A1 67").EquipImmediately);
    EXPECT_EQ(Loaded<CharacterSkinContent>("92 91 A1 73 93 01 02 81 A1 61 C0").CharacterSkinId, CharacterSkinId("s"));
    EXPECT_EQ(Loaded<MissionPointId>("92 A1 70 05"), MissionPointId("p"));
    EXPECT_TRUE(Loaded<MissionPointId>("90") == MissionPointId() && !Loaded<MissionPointId>("90").IsMissing());
    SkillState skill = Loaded<SkillState>("83 A5 4C 65 76 65 6C 02 A1 78 92 C0 81 01 02 A2 49 64 91 A2 73 31");
    EXPECT_TRUE(skill.Id == SkillId("s1") && skill.Level == 2);
    EXPECT_EQ(Loaded<SkillState>("82 A5 4C 65 76 65 6C 02 A5 4C 65 76 65 6C 03").Level, 3);  // twice: the last one
    auto skills = Loaded<SkillOwnerState>("81 A6 53 6B 69 6C 6C 73 93 C0 80 81 A2 49 64 91 A2 73 31").Skills;
    ASSERT_EQ(skills.size(), 1u) << "one is missing, one has no id";

    GameState state = Loaded<GameState>("82 A8 44 65 76 69 63 65 49 64 A1 64 A9 49 6E 76 65 6E 74 6F 72 79 C0");
    EXPECT_EQ(state.DeviceId, "d");
    GameState fresh;
    fresh.DeviceId = "d";
    EXPECT_EQ(Saved(state), Saved(fresh));
    EXPECT_EQ(Saved(fresh).substr(0, 5), "DE 00") << "a map with more than 15 members";
}

TEST(SaveFormat, RejectsNonsense) {
    struct Case {
        const char* Hex;
        const char* Message;
    };
    auto expect = [](auto load, const Case& one) {
        try {
            load(one.Hex);
            ADD_FAILURE() << one.Hex;
        } catch (const Error& error) {
            EXPECT_NE(std::string(error.what()).find(one.Message), std::string::npos) << error.what();
        }
    };
    expect(&Loaded<AnyContent>, {"93 01 C0 C0",
                                 "Invalid Union data was detected. Type:global::Velmora.Common.Metagame."
                                 "Core.IContent"});
    expect(&Loaded<AnyContent>, {"92 09 92 C0 01", "Argument 'skillId' can't be null."});
    expect(&Loaded<AnyContent>, {"92 09 92 91 A0 01", "Argument 'skillId' can't be empty."});
    expect(&Loaded<Cash>, {"91 A1 61", "a whole number is expected"});
    expect(&Loaded<std::vector<int>>, {"DD FF FF FF FF 01", "ends inside a list"});
    expect(&Loaded<int>, {"CF 00 00 00 01 00 00 00 00", "doesn't fit"});
    expect(&Loaded<DateTime>, {"C7 0C FF 00 00 00 00 7F FF FF FF FF FF FF FF", "outside the calendar"});
}

GameState Played() {
    GameState state;
    state.DeviceId = "device";
    state.CreatedAt = DateTime::FromDate(2026, 1, 1);
    state.QualityLevel = QualityLevel::Medium;
    state.Inventory.Cash.SetAmount(500);
    state.Inventory.CharacterParts.push_back(std::make_shared<CharacterParts>(CharacterId("Vera"), 3));
    auto character = std::make_shared<CharacterState>();
    character->Id = CharacterId("Player");
    character->Skills.push_back(std::make_shared<SkillState>(SkillState{SkillId("kick"), 1}));
    character->TemporarySkills.push_back(std::make_shared<SkillState>(SkillState{SkillId("rage"), 2}));
    state.CharacterSet.Characters.push_back(character);
    auto outpost = std::make_shared<OutpostState>();
    outpost->EarnTimer = std::make_shared<PausableTimerState>();
    outpost->Status = OutpostStatus::Captured;
    state.OutpostProgress.OutpostSet[OutpostId("docks")] = outpost;
    state.OfferSet.AcceptLog[OfferId("starter")] = {2, DateTime::FromDate(2026, 2, 1)};
    state.Player.Tags["Suspect"] = true;
    state.InternalStats.SlowFrameRatio[3] = 7;
    return state;
}

// Each member of the game is left out, null, or of another type: it gets its default, and all others stay the same.
TEST(SaveFormat, AnUnreadableMemberDoesNotAffectOthers) {
    const Type& type = TypeOf<GameState>();
    const GameState played = Played(), fresh;
    auto text = [&](const GameState& state, const Member& member) {
        return WriteJson(member.GetType(), reinterpret_cast<const char*>(&state) + member.Offset);
    };
    for (std::size_t changed = 0; changed < type.Members().size(); ++changed) {
        for (const char* put : {"", "\xC0", "\xC3", "\x93\x01\xA1x\xC0", "\xCB\x7F\xF8\0\0\0\0\0\0",
                                "\xA3"
                                "bad"}) {
            const bool isGone = *put == 0;
            MessagePackWriter writer;
            writer.WriteMapHeader(type.Members().size() - (isGone ? 1 : 0));
            for (std::size_t i = 0; i < type.Members().size(); ++i) {
                const Member& member = type.Members()[i];
                if (i == changed && isGone) continue;
                writer.WriteText(member.Name);
                if (i == changed) {
                    writer.WriteBytes(std::string_view(put, *put == '\xCB' ? 9 : std::strlen(put)));
                } else {
                    WriteSaved(member.GetType(), reinterpret_cast<const char*>(&played) + member.Offset, writer);
                }
            }
            GameState read;
            MessagePackReader reader(writer.Bytes());
            ASSERT_NO_THROW(ReadSaved(type, &read, reader)) << type.Members()[changed].Name << " " << put;
            for (std::size_t i = 0; i < type.Members().size(); ++i) {
                if (i == changed) continue;
                ASSERT_EQ(text(read, type.Members()[i]), text(played, type.Members()[i]))
                    << type.Members()[changed].Name << " cost " << type.Members()[i].Name;
            }
        }
    }
}

TEST(SaveFormat, KeepsAWholeGame) {
    GameStateSerializer serializer;
    IGameStateSerializer& saver = serializer;
    std::string bytes = saver.SerializeToBytes(Played());
    GameState read = saver.Deserialize<GameState>(bytes);
    EXPECT_EQ(WriteJson(read), WriteJson(Played()));
    EXPECT_EQ(saver.SerializeToBytes(read), bytes);
}

// Each byte of a real save is changed in turn, and the save is cut at each length: this gives an error or a different
// game, but no crash.
TEST(SaveFormat, SurvivesDamage) {
    GameStateSerializer serializer;
    IGameStateSerializer& saver = serializer;
    MessagePackWriter writer;
    GameState played = Played();
    WriteSaved(TypeOf<GameState>(), &played, writer);
    const std::string whole = writer.Take();
    auto load = [](std::string_view bytes) {
        GameState state;
        MessagePackReader reader(bytes);
        try {
            ReadSaved(TypeOf<GameState>(), &state, reader);
            return true;
        } catch (const Error&) {
            return false;
        }
    };
    int failed = 0;
    for (std::size_t i = 0; i < whole.size(); ++i) {
        EXPECT_FALSE(load(std::string_view(whole).substr(0, i))) << i;
        for (int flip : {0x01, 0x80, 0xFF, 0x55}) {
            std::string damaged = whole;
            damaged[i] = static_cast<char>(damaged[i] ^ flip);
            failed += !load(damaged);
        }
    }
    EXPECT_GT(failed, 500);

    std::string nested = Bytes("81 A1 78") + std::string(5'000'000, '\x91');  // an unknown member, nested without end
    EXPECT_FALSE(load(nested));
    EXPECT_TRUE(load(nested + '\x01'));
    EXPECT_THROW(saver.Deserialize<GameState>(""), SerializationError);
    EXPECT_THROW(saver.Deserialize<GameState>("\xC0"), SerializationError);
}

}  // namespace
}  // namespace game
