#pragma once
#include <stdexcept>
#include <string>

namespace builder {
// A mistake in the content folder. The message names the file and the place in it, then the reason.
class ContentError : public std::runtime_error {
public:
    ContentError(const std::string& place, const std::string& reason) : std::runtime_error(place + ": " + reason) {}
};
} // namespace builder
