#pragma once

namespace engine {

/// The machine. Figures that the system does not tell are -1.
struct Device {
    static int Processors();
    static int ProcessorMegahertz();
    static int MemoryMegabytes();           // all of it
    static int AvailableMemoryMegabytes();  // what is left
    static int UsedMemoryMegabytes();       // by this program
    static float DotsPerInch();             // of the screen
};

}  // namespace engine
