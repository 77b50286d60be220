#pragma once
#include "engine/base/Log.h"
#include "engine/services/Java.h"
#include "sdk/bridge/CallbackManager.h"
#include "sdk/bridge/CallbackMessage.h"
#include "sdk/bridge/Log.h"

namespace VelquorS {
using Internal::CallbackManager;
using Internal::CallbackMessage;

// The frame that all kits share. A kit's operations are static calls of one Java class. On a desktop the folder phone/
// defines these classes, so IsAndroid holds there too. Where the class can't be had, the kit falls back: calls do
// nothing and give a fixed value, and no handler is registered.
struct Kit {
    // What was chosen at the kit's first use. It is kept for the process.
    struct Implementation {
        bool isAndroid = false;
        std::string version;
    };

    std::string_view name;

    // The Java methods are named "vqg_", this word, "_" and the operation.
    std::string_view word;

    // A kit that has a version logs it, and the platform's, at its first use.
    std::string_view version;
    std::string_view fallbackVersion = "0.0.0.0000";

    // Is only given where it is not "com.velquor.engine.VQG", the name and "Engine".
    std::string_view javaClass;

    // Runs once, after the implementation was chosen.
    void (*started)() = nullptr;

    std::string JavaClass() const;
    const Implementation& Impl() const;

    bool IsAndroid() const { return Impl().isAndroid; }

    // Writes the debug line of an operation.
    void Trace(std::string_view operation) const;

    // Writes the debug line of an operation that Android lacks.
    void TraceNotSupported() const;

    // Gives null on the fallback.
    java::Value Call(std::string_view operation, java::Arguments arguments = {}) const;

    // Traces an operation, with `details` behind its name, and calls the method of the same name in lower camel case.
    java::Value Run(std::string operation, java::Arguments arguments = {}, std::string_view details = {}) const;

    // Traces an operation that Android lacks. The operation itself must answer its callback with an error, and does so
    // only where IsAndroid holds. Nothing calls this yet.
    void Refuse(std::string_view operation) const;

    template <class T>
    T Get(std::string_view operation, java::Arguments arguments = {}, T fallback = {}) const
    {
        return IsAndroid() ? java::As<T>(Call(operation, std::move(arguments))) : fallback;
    }

    // Registers `read` for the answers to one call, until CallbackManager::RemoveHandler. Returns the number to pass to
    // the platform: 0 when nobody waits. Each answer is first logged behind `logPrefix`, unless that is empty.
    int32_t Listen(bool isAwaited, std::string logPrefix, CallbackManager::OnResponse read) const;

    // Listens for answers that carry only a result.
    int32_t Listen(std::string logPrefix, ResultDelegate callback) const;
};

namespace Internal {
// Picks the implementation of a kit for the running platform.
struct ClassLoader {
    static Kit::Implementation GetTargetClass(const Kit& kit);

    // Nothing calls this yet.
    static bool ContainsKit(const std::string& className);
};
} // namespace Internal

// The JSON text of a value as a Java argument. Null stays null.
java::Value JsonArgument(const Json& value);

// The debug line that the two kits with a game log share.
std::string GameLogLine(int32_t logId, int32_t detailId, const std::string& pcSeq, const Json& logDataDic);
} // namespace VelquorS
