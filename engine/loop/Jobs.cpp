#include "engine/loop/Jobs.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"

namespace engine {
namespace {

bool s_repeatable = true;

/// Starts with the first job; ends with the program, after finishing the work already begun.
class Workers {
public:
    static Workers& Instance() {
        static Workers workers;
        return workers;
    }
    void Add(std::function<void()> work, std::size_t times = 1) {
        {
            std::lock_guard lock(Guard);
            for (std::size_t i = 0; i < times; ++i) _waiting.push_back(work);
            _open += times;
        }
        _hasWork.notify_all();
    }
    std::size_t Count() const { return _threads.size(); }
    void Finish() {
        std::unique_lock lock(Guard);
        HasEnded.wait(lock, [this] { return _open == 0; });
    }

    std::mutex Guard;
    std::condition_variable HasEnded;  // a job, or a part of one

private:
    static constexpr unsigned MostThreads = 4;  // a phone's other cores are slow ones

    Workers() {
        unsigned count = std::clamp(std::thread::hardware_concurrency(), 2u, MostThreads + 1) - 1;
        for (unsigned i = 0; i < count; ++i) _threads.emplace_back([this] { Work(); });
    }
    ~Workers() {
        {
            std::lock_guard lock(Guard);
            _isOver = true;
        }
        _hasWork.notify_all();
        for (std::thread& thread : _threads) thread.join();
    }
    void Work() {
        std::unique_lock lock(Guard);
        for (;;) {
            _hasWork.wait(lock, [this] { return _isOver || !_waiting.empty(); });
            if (_isOver) return;
            std::function<void()> work = std::move(_waiting.front());
            _waiting.pop_front();
            lock.unlock();
            work();
            work = nullptr;
            lock.lock();
            if (--_open == 0) HasEnded.notify_all();
        }
    }

    std::condition_variable _hasWork;
    std::deque<std::function<void()>> _waiting;
    std::size_t _open = 0;  // waiting or being done
    std::vector<std::thread> _threads;
    bool _isOver = false;
};

const ResetHook s_finish{&Jobs::Finish};

}  // namespace

void JobState::Start(std::shared_ptr<JobState> job) {
    job->_startFrame = Clock::Frame();
    Workers::Instance().Add([job = std::move(job)] { job->Run(); });
}

void JobState::Run() {
    std::exception_ptr error;
    try {
        Work();
    } catch (...) {
        error = std::current_exception();
    }
    std::lock_guard lock(Workers::Instance().Guard);
    _error = error;
    _isDone = true;
    Workers::Instance().HasEnded.notify_all();
}

bool JobState::IsFinished() const {
    if (Clock::Frame() == _startFrame) return false;
    std::unique_lock lock(Workers::Instance().Guard);
    if (s_repeatable) Workers::Instance().HasEnded.wait(lock, [this] { return _isDone; });
    return _isDone;
}

void JobState::Finish() {
    std::unique_lock lock(Workers::Instance().Guard);
    Workers::Instance().HasEnded.wait(lock, [this] { return _isDone; });
    if (_error != nullptr) std::rethrow_exception(_error);
}

void Jobs::SetRepeatable(bool on) { s_repeatable = on; }
void Jobs::Finish() { Workers::Instance().Finish(); }

void Jobs::RunParts(std::size_t count, std::size_t batch, void* all,
                    void (*work)(void* all, std::size_t begin, std::size_t end)) {
    batch = std::max<std::size_t>(batch, 1);
    std::size_t parts = (count + batch - 1) / batch;
    if (parts <= 1) {
        if (count > 0) work(all, 0, count);
        return;
    }
    struct Whole {
        std::size_t Next = 0, Done = 0;
        std::exception_ptr Error;
    };
    // A late worker finds no part left, and touches nothing but this.
    auto whole = std::make_shared<Whole>();
    Workers& workers = Workers::Instance();
    auto run = [=, &workers] {
        std::unique_lock lock(workers.Guard);
        while (whole->Next < parts) {
            std::size_t part = whole->Next++;
            lock.unlock();
            std::exception_ptr error;
            try {
                work(all, part * batch, std::min(count, (part + 1) * batch));
            } catch (...) {
                error = std::current_exception();
            }
            lock.lock();
            if (whole->Error == nullptr) whole->Error = error;
            if (++whole->Done == parts) workers.HasEnded.notify_all();
        }
    };
    workers.Add(run, std::min(workers.Count(), parts - 1));
    run();
    std::unique_lock lock(workers.Guard);
    workers.HasEnded.wait(lock, [&] { return whole->Done == parts; });
    if (whole->Error != nullptr) std::rethrow_exception(whole->Error);
}

}  // namespace engine
