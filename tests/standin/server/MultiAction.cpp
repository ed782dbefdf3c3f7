/*
 * Unpacks the list in "field", has StandIn::envelope answer each action as if it had come alone,
 * and collects the results by name.
 */
#include "tests/standin/server/StandIn.h"

#include <QJsonArray>
#include <QJsonDocument>

// Several actions in one request; each one's answer stands below its name.
STANDIN_ACTION(multiAction, [](StandIn& seller, const ServerRequest& request) {
    const auto field = QJsonDocument::fromJson(request.parameter("field").toUtf8()).object();
    QJsonObject results;
    for (const QJsonValue entry : field["noDependActions"].toArray()) {
        const QString action = entry["action"].toString();
        // The copy keeps what the actions share; an action's own parameters replace those of the
        // same name, and its name is set last so that they cannot change it.
        ServerRequest single = request;
        single.parameters.remove("field");
        single.parameters.insert(entry["params"].toObject().toVariantMap());
        single.parameters["action"] = action;
        if (action != "multiAction") results[action] = seller.envelope(action, single);
    }
    return StandIn::Reply{{{"result", results}}};
})
