#pragma once
#include <chrono>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Misc::Debug {
// Tells performance records apart: the id that a record was given, and its place among all records.
class PerformanceID {
public:
    constexpr PerformanceID(int32_t sequenceID, int32_t id) : m_sequenceID(sequenceID), m_id(id) {}

    constexpr int32_t ID() const { return m_id; }

    // The id is the upper half of this number, the sequence id the lower.
    constexpr int64_t Value() const { return int64_t{m_id} << 32 | static_cast<uint32_t>(m_sequenceID); }

private:
    int32_t m_sequenceID;
    int32_t m_id;
};

// A named record of measured jobs, which is dumped as tab-separated text. For the main thread only.
// Measuring is switched off in the client: the look-ups answer one shared record, and jobs given by name are dropped.
class Performance {
public:
    // One measurement of a record.
    struct JobBase {
        explicit JobBase(std::string name) : Name(std::move(name)) {}

        virtual ~JobBase() = default;

        // Both texts end with a tab.
        std::string ToString() const { return Name + '\t' + ToStringWithoutName(); }

        virtual std::string ToStringWithoutName() const = 0;

        std::string Name;
    };

    // A sum.
    struct JobWithValue : JobBase {
        using JobBase::JobBase;

        void AddValue(int64_t value) { m_value += value; }

        std::string ToStringWithoutName() const override;

        int64_t m_value = 0;
    };

    // A flag that stays set once it was set.
    struct JobWithBoolean : JobBase {
        using JobBase::JobBase;

        void AddValue(bool value) { m_value |= value; }

        std::string ToStringWithoutName() const override;

        bool m_value = false;
    };

    // The real time from Start to End.
    struct JobWithTime : JobBase {
        using JobBase::JobBase;
        void Start();
        void End();
        std::string ToStringWithoutName() const override;

        // Unset until End; 0 when the job was never started.
        std::optional<int64_t> ElapasedMilliSeconds;

    private:
        std::optional<std::chrono::steady_clock::time_point> m_startedAt;
    };

    // Makes a record and adds it to `Performances`.
    static std::shared_ptr<Performance> Create(std::string name, int32_t id);

    // Both look-ups answer the shared record "Empty".
    static Performance& GetPerformace(std::string_view name, const void* owner);
    static Performance& GetPerformance(int64_t uniqueID);

    // Both dumps have one line for each record.
    static std::string GetLogs();
    static std::string GetLogWithoutJobName();

    // Empties `Performances`; the next record gets sequence id 0 again.
    static void OnApplicationQuit();

    void AddJob(std::string_view /*name*/, int64_t /*value*/) {}

    void AddJob(std::string_view /*name*/, bool /*value*/) {}

    void StartJob(std::string_view /*name*/) {}

    void EndJob(std::string_view /*name*/) {}

    void End() { Completed = true; }

    int64_t UID() const { return m_uniqueID.Value(); }

    int32_t HashCode() const { return m_uniqueID.ID(); }

    std::string ToString() const;
    std::string ToStringWithoutName() const;

    // Whether the making and the clearing of records is logged.
    static inline bool UseEngineLog = false;

    // All records, in the order of their making.
    static inline std::vector<std::shared_ptr<Performance>> Performances;

    std::string Name;
    bool Completed = false;
    std::vector<std::unique_ptr<JobBase>> m_jobList;

private:
    Performance(std::string name, PerformanceID uniqueID) : Name(std::move(name)), m_uniqueID(uniqueID) {}

    PerformanceID m_uniqueID;
};
} // namespace Misc::Debug
