#pragma once

// Ends the program with the message when the condition is false. Use it for a rule that only the program's own code can
// break, such as an order of calls. What comes from outside (files, servers, players) is tested by ordinary code,
// because this check exists only in the presets that set ASSERTIONS: quick, apart and sanitize. Others don't even
// evaluate it.
//
//     ASSERT(m_owner, "call Initialize before the skills are set up");
#ifdef ASSERTIONS
#define ASSERT(condition, message) \
    ((condition) ? void() : engine::internal::FailAssertion(message, __PRETTY_FUNCTION__, __FILE__, __LINE__))
#else
#define ASSERT(condition, message) static_cast<void>(sizeof(!(condition)))
#endif

namespace engine {
// Tells whether the calling thread is the one that started the program. For assertions.
bool IsMainThread();

namespace internal {
[[noreturn]] void FailAssertion(const char* message, const char* function, const char* file, int line);
} // namespace internal
} // namespace engine
