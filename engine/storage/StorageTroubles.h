#pragma once
#include <string>
#include <vector>

namespace engine {

struct StorageTrouble {
    enum class Kind { NotWritten, SetAside, TakenFromCopy, Missing };
    Kind What;
    std::string Place;  // the file concerned, or where the damaged data is kept
    std::string Reason;
};

/// Problems with data stored on the device, for telling the player. Main thread only.
struct StorageTroubles {
    static void Add(StorageTrouble trouble);
    static void EndNotWritten();  // a write has succeeded again
    static const std::vector<StorageTrouble>& All();
};

}  // namespace engine
