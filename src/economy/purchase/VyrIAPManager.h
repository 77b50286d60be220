#pragma once

namespace VYRIAP {
// Buys goods in the platform's store. MyInfo owns it. None of its operations is built yet.
class VyrIAPManager {};
} // namespace VYRIAP
