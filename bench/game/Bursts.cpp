/*
 * Samples the call stack of one thread and works out which functions made single frames slow. A
 * helper thread sends SIGPROF, the handler stores raw addresses in a static buffer, and EndFrame
 * turns them into names, shares out the frame's cost by samples and empties the buffer. Write
 * reports at the end. The buffer and flags are static, so only one Bursts may exist at a time, and
 * EndFrame belongs on the thread that made it.
 */
#include "bench/game/Bursts.h"

#include <dlfcn.h>
#include <execinfo.h>
#include <link.h>
#include <pthread.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <chrono>
#include <cmath>
#include <csignal>
#include <cstdint>
#include <cstdio>
#include <cstring>
#include <fstream>
#include <map>
#include <thread>
#include <utility>

#include "engine/base/Format.h"

namespace game {
using namespace engine;
namespace {

// At four samples per millisecond the buffer lasts for a frame of about a second. From deeper
// stacks the outermost calls are missing.
constexpr int MostStacks = 4000, Deepest = 96;
struct Stack {
    std::array<void*, Deepest> Calls;
    int Count;
};
std::array<Stack, MostStacks> s_stacks;
std::atomic<int> s_count;
std::atomic<bool> s_isRunning;
std::thread s_asking;

// Runs as a signal handler on the sampled thread, so it only writes to memory that exists already.
// When the buffer is full, further samples are dropped until EndFrame empties it.
void TakeStack(int) {
    if (s_count >= MostStacks) return;
    Stack& stack = s_stacks[static_cast<std::size_t>(s_count)];
    stack.Count = backtrace(stack.Calls.data(), Deepest);
    ++s_count;
}

/// The program's functions by their addresses.
class Names {
public:
    Names() {
        dl_iterate_phdr(
            [](dl_phdr_info* info, std::size_t, void* base) {
                *static_cast<std::uintptr_t*>(base) = info->dlpi_addr;
                // The result 1 ends the walk, so _base stays the load address of the program.
                return 1;  // the program itself comes first
            },
            &_base);
        std::FILE* all = popen(("nm -C --defined-only /proc/" + std::to_string(getpid()) + "/exe").c_str(), "r");
        std::array<char, 65536> line;
        while (all != nullptr && std::fgets(line.data(), line.size(), all) != nullptr) {
            std::uintptr_t address = 0;
            char kind = 0;
            int name = 0;
            // The %n isn't counted in the result, hence 2. It gives the place where the name
            // starts, as C++ names can contain spaces.
            if (std::sscanf(line.data(), "%lx %c %n", &address, &kind, &name) != 2) continue;
            if (std::strchr("tTwW", kind) == nullptr) continue;
            _names[address] = Short(line.data() + name);
        }
        if (all != nullptr) pclose(all);
    }
    std::string Of(void* call) const {
        // A return address is behind its call, and may already be the start of the next function,
        // so 1 is subtracted. With functions at 100 and 200, address 200 becomes 199, upper_bound
        // finds 200, and the one before it is right. Addresses outside the table, as in shared
        // libraries, go to dladdr.
        const auto after = _names.upper_bound(reinterpret_cast<std::uintptr_t>(call) - _base - 1);
        if (after != _names.begin() && after != _names.end()) return std::prev(after)->second;
        Dl_info info{};
        if (dladdr(call, &info) == 0) return "?";
        return info.dli_sname != nullptr ? info.dli_sname : info.dli_fname;
    }

private:
    /// Removes namespaces, parameters and template arguments.
    static std::string Short(const std::string& name) {
        std::string all = name;
        for (const std::string space : {"game::", "engine::", "(anonymous namespace)::"}) {
            for (std::size_t at = 0; (at = all.find(space)) != std::string::npos;) all.erase(at, space.size());
        }
        // The search starts behind the first character, and for operators behind the first sign,
        // so that "operator()(int)" becomes "operator()". It also cuts the line end that fgets
        // leaves.
        return all.substr(0, all.find_first_of("(<\n", all.starts_with("operator") ? 9 : 1));
    }
    std::uintptr_t _base = 0;
    std::map<std::uintptr_t, std::string> _names;
};

}  // namespace

Bursts::Bursts() {
    void* first = nullptr;
    backtrace(&first, 1);  // loads its library now, as a signal handler mustn't
    struct sigaction action {};
    // The handler has to be in place before the thread starts, as SIGPROF would otherwise end the
    // program.
    action.sa_handler = &TakeStack;
    // Lets system calls that the signal interrupts go on where possible, instead of failing with
    // EINTR.
    action.sa_flags = SA_RESTART;
    sigaction(SIGPROF, &action, nullptr);
    s_count = 0;
    // Set before the thread starts, or its loop could end at once.
    s_isRunning = true;
    s_asking = std::thread([asked = pthread_self()] {
        while (s_isRunning) {
            std::this_thread::sleep_for(std::chrono::microseconds(250));
            pthread_kill(asked, SIGPROF);
        }
    });
}
Bursts::~Bursts() {
    s_isRunning = false;
    s_asking.join();
    // After the join no new signal is sent, and one still on its way is ignored. The default
    // action would end the program.
    std::signal(SIGPROF, SIG_IGN);
}

Bursts::Function& Bursts::Of(void* call) {
    static const Names names;
    // Many addresses lead to one function, so the name is looked up once per address. The pointers
    // stay valid when _functions grows, as an unordered_map doesn't move its elements.
    Function*& function = _calls[call];
    if (function == nullptr) {
        const std::string name = names.Of(call);
        function = &_functions[name];
        function->Name = name;
    }
    return *function;
}

void Bursts::EndFrame(double cost) {
    constexpr double Long = 1;  // ms
    constexpr int Fewest = 3;   // samples: fewer mean little on a busy machine
    constexpr double Slow = 8;  // ms
    std::vector<std::pair<double, const Function*>> longer;
    ++_frames;
    // Samples that arrive during the loop go behind these, and are dropped when the count is
    // reset. With a count of 0 nothing is called, so the division below isn't reached.
    const int count = s_count;
    std::vector<Function*> called;
    for (int i = 0; i < count; ++i) {
        const Stack& stack = s_stacks[static_cast<std::size_t>(i)];
        ++_stacks;
        for (int call = 2; call < stack.Count; ++call) {  // the innermost two belong to the signal
            Function& function = Of(stack.Calls[static_cast<std::size_t>(call)]);
            // Counts a function once per sample: in a stack A, B, A, function A gets one and not
            // two.
            if (std::exchange(function.LastStack, _stacks) == _stacks) continue;  // it is recursive
            if (function.InFrame == 0) called.push_back(&function);
            ++function.InFrame;
        }
    }
    s_count = 0;
    for (Function* function : called) {
        const int samples = std::exchange(function->InFrame, 0);
        // With 12 ms and 48 samples, a function found in 12 of them gets 3 ms. Callers include
        // what they call, so the times add up to more than the frame.
        const double time = cost * samples / count;
        function->Total += time;
        if (samples < Fewest) continue;
        if (time >= Long) ++function->Long;
        // Compares with the mean so far, which includes this frame.
        if (const double more = time - function->Total / _frames; more >= Long) longer.emplace_back(more, function);
        if (time <= function->Worst) continue;
        function->Worst = time;
        function->WorstFrame = _frames;
    }
    if (cost < Slow) return;
    // Sorting backwards puts the largest excess first.
    std::sort(longer.rbegin(), longer.rend());
    std::string& told = _slowFrames.emplace_back(Format("frame {0}: {1:F1} ms", _frames, cost));
    for (const auto& [more, function] : longer) told += Format(", {0} +{1:F1}", function->Name, more);
}

void Bursts::Write(std::ostream& out) const {
    for (const std::string& frame : _slowFrames) out << frame << "\n";
    constexpr double Rare = 0.25;  // ms per frame
    std::vector<const Function*> rare;
    for (const auto& [name, function] : _functions) {
        // Picks functions that took 1 ms or more in some frame but are cheap on average; steadily
        // expensive ones are left out.
        if (function.Long > 0 && function.Total / _frames < Rare) rare.push_back(&function);
    }
    std::sort(rare.begin(), rare.end(), [](const Function* a, const Function* b) { return a->Long > b->Long; });
    out << "frames over 1 ms, worst ms, in frame, mean ms\n";
    for (const Function* function : rare) {
        out << function->Long << "\t" << std::round(function->Worst * 10) / 10 << "\t" << function->WorstFrame << "\t"
            << std::round(function->Total / _frames * 1000) / 1000 << "\t" << function->Name << "\n";
    }
}

}  // namespace game
