#pragma once

#include "standin/core/Call.h"
#include "standin/http/FileAnswers.h"

// All that a topic needs to add to the world, from any .cpp in its folder and inside `namespace standin`:
//
//     STANDIN_TABLE(wishes, "id INTEGER PRIMARY KEY, userId INTEGER, text TEXT, created INTEGER")
//
//     STANDIN_SEED(wishes, users) { world.insert("wishes", {{"userId", People::lin}, {"text", "多读书"}}); }
//
//     STANDIN_ACTION(addWish) {
//         return {{"id", world.insert("wishes", {{"userId", call.member()}, {"text", call.text("text")}})}};
//     }

// A table with its columns. All tables are there before the first seed runs.
#define STANDIN_TABLE(name, columns) STANDIN_ADD(name##Table, addTable(#name, columns))

// A table whose rows go from a guest to the account when the two are merged, by their column `userId`.
#define STANDIN_POSSESSION(table) STANDIN_ADD(table##Possession, addPossession(#table))

// Runs once for each world, after the seeds that are named behind its own name. Has `world`.
#define STANDIN_SEED(name, ...)                                                                              \
    static void name##Seed(World&);                                                                          \
    STANDIN_ADD(name##Seed, addSeed(#name, #__VA_ARGS__, name##Seed))                                        \
    static void name##Seed(World& world)

// An action of the API; answers its "data". Has `world` and `call`, like the next two.
#define STANDIN_ACTION(name) STANDIN_HANDLER(QJsonObject, name##Action, addAction(#name, name##Action))

// An action that answers with a file; its refusals are those of any action.
#define STANDIN_DOWNLOAD(name) STANDIN_HANDLER(ServerAnswer, name##Action, addDownload(#name, name##Action))

// Pictures and pages: answers all paths with that beginning. What follows it is `call.rest`.
#define STANDIN_PATH(name, beginning)                                                                        \
    STANDIN_HANDLER(ServerAnswer, name##Path, addPath(beginning, name##Path))

#define STANDIN_ADD(name, adding) [[maybe_unused]] static const bool name##IsAdded = Topics::adding;
#define STANDIN_HANDLER(Answer, function, adding)                                                            \
    static Answer function(World&, Call&);                                                                   \
    STANDIN_ADD(function, adding)                                                                            \
    static Answer function([[maybe_unused]] World& world, [[maybe_unused]] Call& call)

namespace standin {
// The path of a file that lies in a topic's folder, and its content: "books/catalogue.json".
QString topicPath(const QString& name);
QByteArray topicFile(const QString& name);
QJsonValue topicJson(const QString& name);

namespace Topics {
using Seed = void (*)(World&);
using Action = QJsonObject (*)(World&, Call&);
using Server = ServerAnswer (*)(World&, Call&);

bool addTable(const char* name, const char* columns);
bool addPossession(const char* table);
bool addSeed(const char* name, const char* after, Seed seed);
bool addAction(const char* name, Action action);
bool addDownload(const char* name, Server download);
bool addPath(const char* beginning, Server server);
}
}
