#include "engine/base/Assert.h"

#include "engine/base/Log.h"

#include <cstdlib>
#include <thread>

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/common_interface_defs.h>
#endif

namespace engine {
// Belongs to nobody until the statics are initialised, which the main thread does.
static const std::thread::id s_mainThread = std::this_thread::get_id();

bool IsMainThread()
{
    return s_mainThread == std::thread::id() || s_mainThread == std::this_thread::get_id();
}

void internal::FailAssertion(const char* message, const char* function, const char* file, int line)
{
    const std::string text = fmt::format("{}:{}: {}, in {}", file, line, message, function);
    Log::Write(LogLevel::Exception, text);
#ifdef __SANITIZE_ADDRESS__
    __sanitizer_print_stack_trace();
#endif
    std::abort();
}
} // namespace engine
