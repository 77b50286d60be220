#pragma once
#include "unused/engine/ScreenRotation.h"

#include <map>

namespace VelquorS {
// Lets the screen rotate freely while a native view of a marked location is open, and puts the game's orientation back
// when it closes. For any other location its operations do nothing.
class UIViewRotation {
public:
    using OrientationData = engine::ScreenRotation;

    static UIViewRotation& Instance();

    UIViewRotation();

    void SetRotation(int32_t location, bool rotate) { rotationDic[location] = rotate; }

    bool GetRotaton(int32_t location) const;

    // Saves the screen's state under the view's handler number.
    void SetAutoRotation(int32_t location, int32_t handlerNum);

    // Puts back the state that was saved under the number, or else the one from when this object was made.
    void SetGameRotation(int32_t location, int32_t handlerNum);

    // These two neither save a state nor look one up.
    void SetAutoRotation(int32_t location);
    void SetGameRotation(int32_t location);

private:
    const OrientationData gameOrientation;
    std::map<int32_t, bool> rotationDic;
    std::map<int32_t, OrientationData> rotationDataDic;
};
} // namespace VelquorS
