#pragma once
#include <string>
#include <vector>

namespace engine {

struct StorageTrouble {
    enum class Kind { NotWritten, SetAside, TakenFromCopy, Missing };
    Kind What;
    std::string Place;  // the file concerned, or the one that keeps the damaged data
    std::string Reason;
};

/// What went wrong with what the device keeps, so that the player can be told. Main thread only.
struct StorageTroubles {
    static void Add(StorageTrouble trouble);
    static void EndNotWritten();  // a write has succeeded again
    static const std::vector<StorageTrouble>& All();
};

}  // namespace engine
