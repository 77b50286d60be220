#pragma once
// What nearly every source of the engine includes. It is compiled once.
#include "engine/base/Event.h"
#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Reset.h"
#include "engine/scene/Child.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <coroutine>
#include <cstdint>
#include <cstring>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>

#include <fmt/format.h>
