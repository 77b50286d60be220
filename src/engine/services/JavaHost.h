#pragma once
#include "engine/services/Java.h"

#include <optional>

namespace engine {
// What stands on the other side: classes defined by tables of functions.
// - A row named "new" makes an object: `self` is that object. Without one `New` takes no arguments.
// - The current activity is an "android.app.Activity". `Field` also gives each object of the class its first value.
// - Attaching and detaching a thread are calls of "java.lang.Thread"; they succeed unless a row answers otherwise.
struct JavaHost {
    using Function = std::function<java::Value(java::Object* self, const java::Arguments&)>; // self: null if static
    // `kinds`: a letter per argument, b i l f d s S I F o (capitals: arrays); rows of one name are overloads.
    static void Method(std::string type, std::string name, std::string kinds, Function call);
    static void Field(std::string type, std::string name, java::Value value);
    static void SetReceiver(std::string object, std::string method);
    static void Answer(std::string_view method, std::string text); // to the receiver, in a later frame

    // For tests: what the next answer of a method shall be; several queue up.
    struct Script {
        std::optional<std::string> text;
        int32_t times = 1, frames = 1;
    }; // times 0: no answer

    static void Next(std::string method, Script script);

    struct Call {
        std::string type, method;
        java::Arguments arguments;
    };

    static const std::vector<Call>& Calls(); // in order; of a long run the last thousands
    static void Mask(std::string method);    // its arguments and results never reach a log

    struct Bridge; // what `java` calls
};
} // namespace engine
