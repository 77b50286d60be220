#pragma once
#include "builder/content/FileMap.h"
#include "servers/HttpServer.h"

#include <mutex>
#include <string_view>

namespace servers {
class TestRules;

// Serves the server configuration, the tables, the bundles, pictures and replays. Any thread may use it.
class DeliveryNetwork {
public:
    // `rules` and `files` must outlive the network.
    DeliveryNetwork(TestRules& rules, const builder::FileMap& files, int32_t port);

    std::string Address() const { return m_server.Address(); }

    // Serves these bytes from now on. The path has no "/" at its start.
    void Put(const std::string& path, std::string bytes);

    // Serves what the file on the disk holds whenever it is asked for.
    void PutFile(const std::string& path, std::string file);

    // Drops the files that were put below this folder, such as "replay/".
    void Remove(std::string_view folder);

    // Encrypts the JSON, and serves it as the configuration of every version of the application.
    void PutConfiguration(std::string_view json, std::string_view key, std::string_view iv);

private:
    // A file that was put there after the start. Its revision makes its modification date.
    struct Upload {
        std::string bytes;

        // Is read for each request, unless it is empty.
        std::string file;

        int32_t revision = 0;
    };

    HttpServer::Reply Answer(const HttpServer::Request& request);
    HttpServer::Reply AnswerWithFile(const HttpServer::Request& request);

    TestRules& m_rules;
    const builder::FileMap& m_files;
    std::mutex m_mutex;
    std::map<std::string, Upload> m_uploads;

    // The server is the last member, so that it stops before the others end.
    HttpServer m_server;
};
} // namespace servers
