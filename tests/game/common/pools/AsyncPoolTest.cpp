/*
 * Tests a pool that hands out game objects through tasks and takes them back, then the storage
 * that finds pools by element type and tag. No frames are stepped: the results are read right
 * after the calls, so the tasks have to be complete by then. The factory's count of made objects
 * shows whether something was reused.
 */
#include "game/common/pools/AsyncPool.h"

#include "engine/base/Errors.h"
#include "game/common/pools/AsyncPoolFactory.h"
#include "game/common/pools/AsyncPoolStorage.h"
#include "game/common/pools/PoolableGameObject.h"
#include "tests/game/common/PoolTest.h"

namespace game {
namespace {

struct AsyncPoolTest : PoolTest {
    SceneObject& Prefab = Template<PoolableGameObject>("Crate")->Object();
    // Uses Prefab, so it has to be declared after it.
    std::shared_ptr<IAsyncPool> Pool = AsyncPoolFactory(&Factory, nullptr).CreatePool("Crates", Prefab, false);
    PoolableGameObject* Take(float x) {
        return Pool->GetInstanceAsync<PoolableGameObject>({x, 0, 0}, {1, 0, 0, 0}).Result();
    }
};

TEST_F(AsyncPoolTest, HandsOutTheLastReturnedOne) {
    Pool->Prewarm(2).Forget();
    // Prewarm names a total, not an addition: two objects already suffice for 1.
    Pool->Prewarm(1).Forget();
    EXPECT_EQ(Factory.Made, 2);
    auto *a = Take(1), *b = Take(2), *c = Take(3);
    EXPECT_EQ(Factory.Made, 3);
    EXPECT_TRUE(c->Object().IsActive());
    EXPECT_EQ(c->GetTransform().Position().x, 3);
    a->ReturnAsync().Forget();
    b->ReturnAsync().Forget();
    // The second return is ignored; otherwise b would be stored twice and the two takes below
    // would both get it.
    b->ReturnAsync().Forget();
    EXPECT_FALSE(b->Object().IsActiveInHierarchy());
    EXPECT_EQ(Take(0), b);
    EXPECT_EQ(Take(0), a);
    // The object is in use when it is destroyed, and the pool must still serve the next request.
    a->Object().DestroyNow();
    EXPECT_NE(Take(0), nullptr);
    Pool->ReturnInstanceAsync(SceneObject::Create("Stranger")).Forget();
}

TEST_F(AsyncPoolTest, IsFoundByItsKindAndTag) {
    AsyncPoolStorage pools;
    IAsyncPoolStorage& storage = pools;
    storage.Add<PoolableGameObject>(Pool, "Crates");
    EXPECT_EQ(storage.Get<PoolableGameObject>("Crates"), Pool.get());
    try {
        // The tag exists, but for another type, so the lookup fails and names both.
        storage.Get<SceneObject>("Crates");
        ADD_FAILURE();
    } catch (const ArgumentError& error) {
        EXPECT_STREQ(error.what(), "Not found async pool:SceneObject with tag:Crates.");
    }
    EXPECT_THROW(storage.Add<PoolableGameObject>(Pool, "Crates"), ArgumentError);
}

}  // namespace
}  // namespace game
