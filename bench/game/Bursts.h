#pragma once
#include <ostream>
#include <string>
#include <unordered_map>
#include <vector>

namespace game {

/// Finds out why single frames are slow: functions that cost almost nothing in most frames, and a lot in some. While
/// one of these objects exists, it samples this thread's call stack four times per millisecond.
class Bursts {
public:
    Bursts();
    ~Bursts();
    Bursts(const Bursts&) = delete;
    void EndFrame(double cost);  // ms
    void Write(std::ostream& out) const;

private:
    struct Function {
        std::string Name;
        double Total = 0, Worst = 0;      // ms, including the functions it calls
        int WorstFrame = 0, Long = 0;     // frames
        int LastStack = -1, InFrame = 0;  // samples
    };
    Function& Of(void* call);

    int _frames = 0, _stacks = 0;
    std::vector<std::string> _slowFrames;
    std::unordered_map<std::string, Function> _functions;
    std::unordered_map<void*, Function*> _calls;
};

}  // namespace game
