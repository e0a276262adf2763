/*
 * Tests a storage of tagged pools whose elements come back by an explicit return, by being
 * disabled or destroyed from outside, or when a lifetime ends. Elements and effects have separate
 * lists, and pools do their delayed work on frames, so the number of frames stepped between a
 * return and the next take decides the outcome. Effects are also started through a request queue
 * and through presets.
 */
#include "game/common/pools/PoolsStorage.h"

#include <set>

#include "engine/base/Errors.h"
#include "engine/base/Geometry.h"
#include "engine/base/Random.h"
#include "game/common/effects/EffectPreset.h"
#include "game/common/effects/EffectsDictionaryStorage.h"
#include "game/common/effects/EffectsInvoker.h"
#include "game/common/pools/PooledElementDictionaryStorage.h"
#include "tests/game/common/PoolTest.h"

namespace game {
namespace {

struct Coin : LifetimePoolableElement {
    void OnRetrieved() override {
        LifetimePoolableElement::OnRetrieved();
        EXPECT_TRUE(Object().IsActive());
        // Holds only if the caller's callback ran before the object was switched on and announced
        // as retrieved.
        EXPECT_TRUE(WasPrepared);
    }
    bool WasPrepared = false;
};

struct PoolsStorageTest : PoolTest {
    PoolsStorageTest() {
        // Template hands out a const pointer, but the lifetime has to be changed on the template
        // itself.
        auto* coin = const_cast<Coin*>(Template<Coin>("Coin"));
        // With -1 an element stays out until something returns it.
        coin->lifetime = -1;
        Elements.list.push_back({"Coins", 1, 2, {coin}});
        Elements.list.push_back({"Coins", 9, 9, {Template<Coin>("OtherCoin")}});
        auto* spark = const_cast<EffectPoolableElement*>(Template<EffectPoolableElement>("Spark"));
        spark->lifetime = -1;
        Effects.list.push_back({"spark", 0, 0, {spark}});
        // Created once the lists are filled and declared after them, so it is destroyed before the
        // lists it points to.
        Storage = std::make_unique<PoolsStorage>(&Effects, &Elements, &Detail, &Factory);
    }
    Coin* Take() {
        // The callback gets the element while it is still inactive, so its settings are in place
        // before activation.
        return Storage->RetrieveElement<Coin>("Coins", [](Coin* coin) {
            EXPECT_FALSE(coin->Object().IsActive());
            coin->lifetime = -1;
            coin->WasPrepared = true;
        });
    }
    PooledElementDictionaryStorage Elements;
    EffectsDictionaryStorage Effects;
    std::unique_ptr<PoolsStorage> Storage;
};

TEST_F(PoolsStorageTest, AnElementComesBackOneFrameAfterItsReturn) {
    Storage->PreWarm();
    EXPECT_EQ(Factory.Made, 2);  // the first entry of a tag sets the number
    Coin *first = Take(), *second = Take();
    first->ReturnElement();
    // The second return must not store the element twice.
    first->ReturnElement();
    EXPECT_FALSE(first->Object().IsActive());
    // Hidden at once but not yet available: both prewarmed coins are unavailable, so a third is
    // made.
    EXPECT_NE(Take(), first);
    EXPECT_EQ(Factory.Made, 3);
    Frames(1);
    EXPECT_EQ(Take(), first);
    EXPECT_EQ(Storage->GetActiveElements<Coin>("Coins").size(), 3u);
    second->Object().SetActive(false);  // from outside: it returns to the pool automatically
    Frames(1);
    EXPECT_EQ(Storage->GetActiveElements<Coin>("Coins").size(), 2u);
    // An unknown tag gives null when retrieving but throws when returning.
    EXPECT_EQ(Storage->RetrieveElement<Coin>("Notes"), nullptr);
    EXPECT_THROW(Storage->ReturnElements<Coin>("Notes"), KeyNotFoundError);
}

TEST_F(PoolsStorageTest, AnUnusedPoolFreesEverything) {
    // The handles turn false once their objects are gone, which shows when the pool frees them.
    Ref<Coin> coin = Take(), lost = Take();
    // A coin destroyed by someone else must not count as in use, or the pool would never become
    // unused.
    lost->Object().Destroy();
    Frames(8);
    coin->ReturnElement();
    // Too short for the countdown that the last return started; the six frames further down are
    // enough.
    Frames(4);
    EXPECT_TRUE(coin);
    coin = Take();  // the countdown ends
    Frames(8);
    EXPECT_TRUE(coin);
    coin->ReturnElement();
    Frames(6);
    EXPECT_FALSE(coin);
    // A freed pool still serves requests by making new objects.
    EXPECT_TRUE(Take());
}

// However often objects are returned, at once, twice or after being deleted: none ever has two users.
TEST_F(PoolsStorageTest, HandsNoObjectToTwoUsers) {
    // The fixed seed makes a failing sequence repeatable.
    engine::Random::SetSeed(3);
    std::vector<Ref<Coin>> out;
    for (int i = 0; i < 10000; ++i) {
        std::size_t at =
            out.empty() ? 0 : static_cast<std::size_t>(engine::Random::Range(0, static_cast<int>(out.size())));
        // With fewer than five coins out only takes happen, so the other cases always have a valid
        // index.
        switch (out.size() < 5 ? 0 : engine::Random::Range(0, 7)) {
            case 0:
            case 1:
            case 2: {
                Coin* coin = Take();
                // Finding the coin among those still held would mean that it has two users.
                ASSERT_EQ(std::find(out.begin(), out.end(), coin), out.end());
                out.emplace_back(coin);
                continue;
            }
            case 3:
                out[at]->ReturnElement();
                out[at]->ReturnElement();
                break;
            case 4:
                Storage->ReturnElement(out[at].Get(), "Coins");
                break;
            case 5:
                out[at]->Object().Destroy();
                break;
            case 6:
                FrameLoop::Step(0.01f);
                // Like a take, a frame removes no coin, so continue skips the erase below.
                continue;
        }
        out.erase(out.begin() + static_cast<std::ptrdiff_t>(at));
        // Reached only when step 999, 1999 and so on removed a coin; the mass return then empties
        // the list as well.
        if (i % 1000 == 999) {
            Storage->ReturnElements<Coin>("Coins");
            out.clear();
        }
    }
    // Pending returns and destructions settle in this frame, so the active elements match the
    // coins still held.
    Frames(1, 0.01f);
    auto active = Storage->GetActiveElements<Coin>("Coins");
    EXPECT_EQ(std::set(active.begin(), active.end()).size(), out.size());
}

TEST_F(PoolsStorageTest, AtMostFiveEffectsStartInAFrame) {
    auto playing = [&] { return Storage->GetActiveElements<EffectPoolableElement>("spark").size(); };
    for (int i = 0; i < 12; ++i) EffectsInvoker::Request({{static_cast<float>(i), 0, 0}, "spark"});
    // The unknown tag must neither throw nor hold up the queue.
    EffectsInvoker::Request({Vector3{0}, "unknown"});
    Frames(1);
    EXPECT_EQ(playing(), 5u);
    // Requests are served in order, so the fourth effect stands at x 3.
    EXPECT_EQ(Storage->GetActiveElements<EffectPoolableElement>("spark")[3]->GetTransform().Position().x, 3);
    Frames(2);
    // Five, five and two: three frames empty the queue.
    EXPECT_EQ(playing(), 12u);
}

// The target faces right: its front is +x.
TEST_F(PoolsStorageTest, AnEffectRestartsWhereItsPresetPutsIt) {
    Transform& target = SceneObject::Create("Target")->GetTransform();
    // The quarter turn moves the front from +z to +x, so the offset of 2 leads from 10 to 12. The
    // preset's own 90° turn the effect on to -z.
    target.SetPose({10, 0, 0}, AngleAxis(90, {0, 1, 0}));
    EffectPreset preset;
    preset.Effect.tag = "spark";
    preset.Lifetime = 0.5f;
    preset.Offset = {0, 0, 2};
    preset.Rotation = {0, 90, 0};
    preset.AttachToBoneTranslation = true;
    preset.setScale = true;
    preset.Scale = Vector3{3};
    auto* effect = EffectInvoker::PlayEffect(&preset, &target);
    ASSERT_NE(effect, nullptr);
    EXPECT_LT(Distance(effect->GetTransform().Position(), Vector3{12, 0, 0}), 1e-4f);
    EXPECT_LT(Distance(effect->GetTransform().Forward(), Vector3{0, 0, -1}), 1e-4f);
    EXPECT_EQ(effect->GetTransform().Parent(), &target);
    Frames(4);
    EXPECT_FALSE(effect->Object().IsActive());
    // The same object is used again, now without a preset: it must outlast the four frames that
    // ended it before and have its own scale and rotation back.
    EffectsInvoker::Request({Vector3{0}, "spark"});
    Frames(4);
    EXPECT_TRUE(effect->Object().IsActive());  // the preset gives its lifetime, scale and rotation
    EXPECT_LT(Distance(effect->GetTransform().LocalScale(), Vector3{1}), 1e-4f);
    EXPECT_LT(Distance(effect->GetTransform().Forward(), Vector3{0, 0, 1}), 1e-4f);
    // Without a target nothing is played.
    EXPECT_EQ(EffectInvoker::PlayEffect(&preset, nullptr), nullptr);
}

}  // namespace
}  // namespace game
