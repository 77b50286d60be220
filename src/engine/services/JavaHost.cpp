#include "engine/services/JavaHost.h"

#include "engine/base/Reset.h"
#include "engine/base/Systems.h"
#include "engine/system/Application.h"

#include <atomic>
#include <mutex>

namespace engine {
using java::Arguments;
using java::Error;

namespace {
struct Row {
    std::string name, kinds;
    std::shared_ptr<const JavaHost::Function> call; // shared: a row may be replaced while it runs
};

struct Class {
    std::vector<Row> rows;
    std::map<std::string, java::Value, std::less<>> fields;
};

struct Answer {
    int32_t frame = 0;
    std::string object, method, text;
};

struct Host {
    std::map<std::string, Class, std::less<>> classes;
    std::shared_ptr<java::Object> activity;
    std::vector<JavaHost::Call> calls;
    std::vector<std::string> masked;
    std::map<std::string, std::vector<JavaHost::Script>, std::less<>> scripts;
    std::vector<Answer> answers;
    std::string receiver, receivingMethod;
};

Host& s_host = *new Host;     // never destroyed: other threads call until the end
std::recursive_mutex s_mutex; // never held while a row's function runs
std::atomic<int32_t> s_frame = 0;
using Lock = std::lock_guard<std::recursive_mutex>;

constexpr std::string_view Thread = "java.lang.Thread", Activity = "android.app.Activity";
constexpr std::string_view Letters = "-bilfdsSIFo"; // by the place in java::Value

bool Fits(char kind, const java::Value& value)
{
    if (value.index() == 0)
        return std::string_view("ilfd").find(kind) == std::string_view::npos;
    return Letters[value.index()] == kind;
}

const Row* FindRow(std::string_view type, std::string_view method, const Arguments& arguments)
{
    const auto found = s_host.classes.find(type);
    if (found == s_host.classes.end())
        return nullptr;
    for (const Row& row : found->second.rows)
        if (row.name == method &&
            std::equal(row.kinds.begin(), row.kinds.end(), arguments.begin(), arguments.end(), Fits))
            return &row;
    return nullptr;
}

const Class& FindClass(std::string_view type)
{
    const auto found = s_host.classes.find(type);
    if (found == s_host.classes.end())
        throw Error(fmt::format("There is no Java class {}.", type));
    return found->second;
}

std::string KindsOf(const Arguments& arguments)
{
    std::string kinds;
    for (const java::Value& each : arguments)
        kinds += Letters[each.index()];
    return kinds;
}

std::string TextOf(const java::Value& value)
{
    return std::visit(
        [&](const auto& held) -> std::string {
            using Held = std::decay_t<decltype(held)>;
            if constexpr (std::is_arithmetic_v<Held>)
                return fmt::to_string(held);
            else if constexpr (std::is_same_v<Held, std::string>)
                return '"' + held + '"';
            else if constexpr (std::is_same_v<Held, std::monostate>)
                return "null";
            else
                return std::string(1, Letters[value.index()]);
        },
        value);
}

void Record(std::string_view type, std::string_view method, const Arguments& arguments)
{
    constexpr size_t KeptCalls = 100;
    if (s_host.calls.size() >= 2 * KeptCalls)
        s_host.calls.erase(s_host.calls.begin(), s_host.calls.begin() + KeptCalls);
    s_host.calls.push_back({std::string(type), std::string(method), arguments});
}

// What a row threw, with what it was called with: unless that is nobody's business.
Error Thrown(std::string_view type, std::string_view method, const Arguments& arguments, const char* what)
{
    const Lock lock(s_mutex);
    if (std::find(s_host.masked.begin(), s_host.masked.end(), method) != s_host.masked.end())
        return Error(fmt::format("{}.{} failed.", type, method));
    std::string list;
    for (const java::Value& each : arguments)
        list += (list.empty() ? "" : ", ") + TextOf(each);
    return Error(fmt::format("{}.{}({}) failed: {}", type, method, list, what));
}

const bool s_resetsJavaHost = OnReset(
    [] {
        const Lock lock(s_mutex);
        s_host = {};
    },
    true);
} // namespace

struct JavaHost::Bridge {
    static java::Value Invoke(java::Object* self, std::string_view type, std::string_view method, Arguments arguments)
    {
        for (java::Value& each : arguments)
            if (auto* object = std::get_if<std::shared_ptr<java::Object>>(&each); object && !*object)
                each = {};
        std::shared_ptr<const Function> call;
        {
            const Lock lock(s_mutex);
            FindClass(type);
            const Row* row = FindRow(type, method, arguments);
            if (!row)
                throw Error(fmt::format("There is no Java method {}.{}({}).", type, method, KindsOf(arguments)));
            Record(type, method, arguments);
            call = row->call;
        }
        try {
            return (*call)(self, arguments);
        } catch (const Error&) {
            throw;
        } catch (const std::exception& error) {
            throw Thrown(type, method, arguments, error.what());
        }
    }

    static java::Value Invoke(java::Object& self, std::string_view method, Arguments arguments)
    {
        if (self.m_proxy)
            return self.m_proxy(method, std::move(arguments));
        return Invoke(&self, self.m_type, method, std::move(arguments));
    }

    // Threads are there without a host; a row may still refuse them.
    static java::Value InvokeThread(std::string_view method)
    {
        {
            const Lock lock(s_mutex);
            if (!FindRow(Thread, method, {})) {
                Record(Thread, method, {});
                return {};
            }
        }
        return Invoke(nullptr, Thread, method, {});
    }

    static java::Value& FieldOf(java::Object& self, std::string_view field)
    {
        const auto written = self.m_fields.find(field);
        if (written != self.m_fields.end())
            return written->second;
        return self.m_fields.emplace(field, StaticField(self.m_type, field)).first->second;
    }

    static const java::Value& StaticField(std::string_view type, std::string_view field)
    {
        const Class& found = FindClass(type);
        const auto value = found.fields.find(field);
        if (value == found.fields.end())
            throw Error(fmt::format("There is no Java field {}.{}.", type, field));
        return value->second;
    }

    static std::shared_ptr<java::Object> Make(std::string_view type)
    {
        auto object = std::make_shared<java::Object>();
        object->m_type = type;
        return object;
    }

    static std::shared_ptr<java::Object> New(std::string_view type, Arguments arguments)
    {
        auto object = Make(type);
        bool isPlain = false;
        {
            const Lock lock(s_mutex);
            const auto& rows = FindClass(type).rows;
            isPlain = arguments.empty() &&
                      std::none_of(rows.begin(), rows.end(), [](const Row& row) { return row.name == "new"; });
            if (isPlain)
                Record(type, "new", arguments);
        }
        if (!isPlain)
            Invoke(object.get(), type, "new", std::move(arguments));
        return object;
    }

    static std::shared_ptr<java::Object> Proxy(std::string_view interface,
                                               std::function<java::Value(std::string_view, Arguments)> call)
    {
        auto object = Make(interface);
        object->m_proxy = std::move(call);
        return object;
    }
};

void JavaHost::Method(std::string type, std::string name, std::string kinds, Function call)
{
    const Lock lock(s_mutex);
    auto& rows = s_host.classes[std::move(type)].rows;
    const auto same =
        std::find_if(rows.begin(), rows.end(), [&](const Row& row) { return row.name == name && row.kinds == kinds; });
    Row& row = same != rows.end() ? *same : rows.emplace_back(Row{std::move(name), std::move(kinds), nullptr});
    row.call = std::make_shared<const Function>(std::move(call));
}

void JavaHost::Field(std::string type, std::string name, java::Value value)
{
    const Lock lock(s_mutex);
    s_host.classes[std::move(type)].fields.insert_or_assign(std::move(name), std::move(value));
}

void JavaHost::SetReceiver(std::string object, std::string method)
{
    const Lock lock(s_mutex);
    s_host.receiver = std::move(object);
    s_host.receivingMethod = std::move(method);
}

void JavaHost::Answer(std::string_view method, std::string text)
{
    const Lock lock(s_mutex);
    Script script;
    const auto scripts = s_host.scripts.find(method);
    if (scripts != s_host.scripts.end() && !scripts->second.empty()) {
        script = std::move(scripts->second.front());
        scripts->second.erase(scripts->second.begin());
    }
    const int32_t frame = s_frame + std::max(script.frames, 1);
    for (int32_t i = 0; i < script.times; ++i)
        s_host.answers.push_back({frame, s_host.receiver, s_host.receivingMethod, script.text.value_or(text)});
}

void JavaHost::Mask(std::string method)
{
    const Lock lock(s_mutex);
    s_host.masked.push_back(std::move(method));
}

namespace java {
using Bridge = JavaHost::Bridge;

Value Object::Call(std::string_view method, Arguments arguments)
{
    return Bridge::Invoke(*this, method, std::move(arguments));
}

Value Object::Read(std::string_view field)
{
    const Lock lock(s_mutex);
    return Bridge::FieldOf(*this, field);
}

void Object::Write(std::string_view field, Value value)
{
    const Lock lock(s_mutex);
    Bridge::FieldOf(*this, field) = std::move(value);
}

Value CallStatic(std::string_view type, std::string_view method, Arguments arguments)
{
    return Bridge::Invoke(nullptr, type, method, std::move(arguments));
}

Value ReadStatic(std::string_view type, std::string_view field)
{
    const Lock lock(s_mutex);
    return Bridge::StaticField(type, field);
}

bool HasClass(std::string_view type)
{
    const Lock lock(s_mutex);
    return s_host.classes.contains(type);
}

std::shared_ptr<Object> New(std::string_view type, Arguments arguments)
{
    return Bridge::New(type, std::move(arguments));
}

std::shared_ptr<Object> Proxy(std::string_view interface, std::function<Value(std::string_view, Arguments)> call)
{
    return Bridge::Proxy(interface, std::move(call));
}

std::shared_ptr<Object> CurrentActivity()
{
    const Lock lock(s_mutex);
    if (!s_host.activity)
        s_host.activity = Bridge::Make(Activity);
    return s_host.activity;
}

int32_t AttachThread()
{
    return As<int32_t>(Bridge::InvokeThread("attach"));
}

void DetachThread()
{
    Bridge::InvokeThread("detach");
}
} // namespace java

void CountJavaFrame()
{
    ++s_frame;
}

void DeliverJavaAnswers()
{
    std::vector<Answer> due;
    {
        const Lock lock(s_mutex);
        const auto isDue = [](const Answer& answer) { return answer.frame <= s_frame; };
        std::copy_if(s_host.answers.begin(), s_host.answers.end(), std::back_inserter(due), isDue);
        std::erase_if(s_host.answers, isDue);
    }
    for (Answer& answer : due)
        World::PostToObject(std::move(answer.object), std::move(answer.method), std::move(answer.text));
}

// --- Only tests call these ---

void JavaHost::Next(std::string method, Script script)
{
    const Lock lock(s_mutex);
    s_host.scripts[std::move(method)].push_back(std::move(script));
}

const std::vector<JavaHost::Call>& JavaHost::Calls()
{
    return s_host.calls;
}
} // namespace engine
