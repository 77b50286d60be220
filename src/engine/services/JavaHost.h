#pragma once
#include "engine/services/Java.h"

#include <optional>

namespace engine {
// The other side of the Java bridge: the classes that `java` calls, each defined by C++ functions and field values.
// A class exists as soon as it has a method or a field. All but Calls may be used from any thread.
//
// Some names have a special meaning:
// - A method named "new" is a constructor, and its `self` is the new object. A class without one is constructed
//   without arguments.
// - java::CurrentActivity returns an "android.app.Activity".
// - java::AttachThread and DetachThread call "attach" and "detach" of "java.lang.Thread". They succeed when these
//   methods are not defined.
struct JavaHost {
    // The body of a method, which runs on the caller's thread. `self` is null in a static call.
    // A std::exception that it throws reaches the caller as a java::Error.
    using Function = std::function<java::Value(java::Object* self, const java::Arguments&)>;

    // Defines a method. `kinds` is its signature, with one letter for each argument:
    //     b bool, i int, l long, f float, d double, s string, o object; S, I and F are arrays of s, i and f.
    // The same name with other kinds adds an overload. The same name with the same kinds replaces the method.
    static void Method(std::string type, std::string name, std::string kinds, Function call);

    // Defines a static field. Every object of the class also has the field, and starts with this value.
    static void Field(std::string type, std::string name, java::Value value);

    // Names the scene object, and its method, that answers are sent to.
    static void SetReceiver(std::string object, std::string method);

    // Sends `text` to the receiver through World::PostToObject, in the next frame at the earliest and never inside
    // the call. When the receiver is missing, the answer is dropped and an error is logged.
    // `method` names the call that is being answered, and selects the script that Next queued for it.
    static void Answer(std::string_view method, std::string text);

    // Marks the methods of this name as carrying secrets. When one throws, the java::Error that is made for the caller
    // leaves out the arguments and the reason, so that they reach no log. Calls still lists the arguments.
    static void Mask(std::string method);

    // Implements the functions of `java`.
    struct Bridge;

    // --- Only tests call these ---

    // How a test changes one answer.
    struct Script {
        // When set, this text is sent in place of the answer's own.
        std::optional<std::string> text;

        // How many times the answer is sent. With 0 it never comes.
        int32_t times = 1;

        // How many frames later the answer arrives, at least 1.
        int32_t frames = 1;
    };

    // Queues a script for the next answer of `method`. Each answer uses up one script, oldest first.
    static void Next(std::string method, Script script);

    // A call that reached the host.
    struct Call {
        std::string type;
        std::string method;
        java::Arguments arguments;
    };

    // The calls so far, oldest first. A long run keeps at least the last 100.
    // The list is not locked, so read it only while no other thread calls Java.
    static const std::vector<Call>& Calls();
};
} // namespace engine
