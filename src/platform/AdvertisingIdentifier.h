#pragma once
#include <string>

// The device's advertising id. Once known, it is kept for the life of the process.
struct AdvertisingIdentifier {
    // Asks the engine, whose answer arrives in the next frame.
    static void SetADID();

    // While no id is known, each call asks the publisher's SDK. The answer may be empty.
    static std::string GetADID();
};
