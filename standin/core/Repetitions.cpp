/*
 * Runs an action and remembers its answer for when the request comes again. The entry found by
 * user, action and requestId decides whether the stored answer goes out, the action revises what
 * it has made, or it runs as new. For a revision, the earlier words and the row go to the action
 * in `call`, where Call::make picks them up.
 */
#include "standin/core/Repetitions.h"

#include "standin/core/Registry.h"

namespace standin {
STANDIN_TABLE(answeredRequests, "userId INTEGER, action TEXT, requestId TEXT, answer TEXT, "
                                "words TEXT DEFAULT '', madeIn TEXT DEFAULT '', madeId INTEGER DEFAULT 0")

namespace {
// Without what tells of the phone and its session: it may change until the request comes again.
QJsonObject wordsOf(const ServerRequest& request) {
    QVariantMap words = request.parameters;
    for (const char* name : {"token", "toekn", "clientVersionNo", "clientOs", "resolution"})
        words.remove(name);
    return QJsonObject::fromVariantMap(words);
}
}

QJsonObject answerOnce(World& world, Call& call) {
    const QString name = call.text("action"), id = call.text("requestId", "");
    const Topics::Action action = Registry::shared().actions[name];
    if (id.isEmpty()) return action(world, call);

    // Requests without a token share the user 0, and are told apart by action and requestId.
    const World::Values deed{call.viewer(), name, id};
    const QJsonObject words = wordsOf(call.request);
    const Row known =
        world.row("SELECT * FROM answeredRequests WHERE userId = ? AND action = ? AND requestId = ?", deed);
    const Made made = known ? Made{known.text("madeIn"), known.number("madeId")} : Made();
    // When the row that was made is gone, `call` stays untouched and the action runs as for a new
    // request. An entry that names no table has no such row to lose, and still counts.
    if (known && (made.table.isEmpty() || world.find(made.table, made.id))) {
        const QJsonObject earlier = known.parsed("words").toObject();
        if (earlier.isEmpty() || earlier == words) return known.parsed("answer").toObject();
        if (made.id) call.earlier = earlier.toVariantMap();
        call.made = made;
    }
    const QJsonObject answer = action(world, call);
    // An action that refuses has thrown before this, so the earlier entry isn't replaced by a
    // failed revision. Deleting before the insert leaves one entry for the deed.
    world.run("DELETE FROM answeredRequests WHERE userId = ? AND action = ? AND requestId = ?", deed);
    world.insert("answeredRequests", {{"userId", deed[0]},
                                      {"action", name},
                                      {"requestId", id},
                                      {"answer", answer},
                                      {"words", words},
                                      {"madeIn", call.made.table},
                                      {"madeId", call.made.id}});
    return answer;
}
}
