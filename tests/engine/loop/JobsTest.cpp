#include "engine/loop/Jobs.h"

#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <numeric>
#include <thread>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/loop/FrameLoop.h"

namespace engine {
namespace {

TEST(JobsTest, IsFinishedInTheFrameAfterItsStart) {
    Job<int> none;
    EXPECT_FALSE(none.IsFinished());
    std::atomic<bool> go = false;
    Job job([&go] {
        while (!go) {
        }
        return 6 * 7;
    });
    Task<int> awaiting = job.Await();
    go = true;
    EXPECT_FALSE(job.IsFinished());
    FrameLoop::Step(0.02f);
    EXPECT_TRUE(job.IsFinished());
    EXPECT_EQ(awaiting.Result(), 42);

    Job failing([]() -> int { throw InvalidOperationError("broken"); });
    EXPECT_THROW(failing.Result(), InvalidOperationError);

    std::atomic<bool> hasEnded = false;
    const Job late([&hasEnded] {
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        return hasEnded = true;
    });
    FrameLoop::Reset();
    EXPECT_TRUE(hasEnded) << "it would go on while the program ends";
}

TEST(JobsTest, ForEachDoesEachPartOnceAndRethrowsErrors) {
    for (std::size_t count : {0, 1, 64, 65, 10'000}) {
        std::vector<int> done(count);
        Jobs::ForEach(count, 64, [&](std::size_t begin, std::size_t end) {
            for (std::size_t i = begin; i < end; ++i) ++done[i];
        });
        EXPECT_EQ(std::accumulate(done.begin(), done.end(), 0), static_cast<int>(count));
    }
    auto fail = [](std::size_t begin, std::size_t) {
        if (begin == 640) throw InvalidOperationError("broken");
    };
    EXPECT_THROW(Jobs::ForEach(10'000, 64, fail), InvalidOperationError);
}

}  // namespace
}  // namespace engine
