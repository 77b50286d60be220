#pragma once
// What nearly every source includes. Compiled once for each library.
#include "engine/Component.h"
#include "engine/Fields.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/Template.h"
#include "engine/Transform.h"
#include "engine/World.h"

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
