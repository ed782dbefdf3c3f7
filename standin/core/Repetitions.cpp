#include "standin/core/Repetitions.h"

#include "standin/core/Registry.h"

namespace standin {
STANDIN_TABLE(answeredRequests, "userId INTEGER, action TEXT, requestId TEXT, answer TEXT")

QJsonObject answerOnce(World& world, Call& call) {
    const QString name = call.text("action"), id = call.text("requestId", "");
    const Topics::Action action = Registry::shared().actions[name];
    if (id.isEmpty()) return action(world, call);

    const qint64 user = call.viewer();
    const Row known = world.row("SELECT answer FROM answeredRequests "
                                "WHERE userId = ? AND action = ? AND requestId = ?",
                                {user, name, id});
    if (known) return known.parsed("answer").toObject();
    const QJsonObject answer = action(world, call);
    world.insert("answeredRequests",
                 {{"userId", user}, {"action", name}, {"requestId", id}, {"answer", answer}});
    return answer;
}
}
