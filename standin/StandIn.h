#pragma once

#include "standin/http/HTTPServer.h"
#include "standin/messaging/Relay.h"

#include <QJsonObject>

#include <memory>
#include <optional>

namespace standin {
class World;
}

// Plays the seller's servers on this machine: hands each request to the topic that answers it (Topic.h).
class StandIn {
public:
    // What an action answers: its data, or why not.
    struct Reply {
        QJsonObject data;
        int code = 0;
        QString message;
        QJsonObject beside; // further members of the answer
    };

    static QString folder(); // of the topics

    // With a fresh world, or with the one that is kept in a folder.
    explicit StandIn(const QString& stateFolder = {});
    ~StandIn();

    HTTPServer server;  // can be started, stopped, slow and unreliable
    Relay relay{*this}; // carries messages, on a second port
    QString address(const QString& path = {}) const;
    QString api() const { return address("/api"); }

    standin::World& world();
    QString tokenOf(qint64 user); // of a new session, as if the user had signed in

    // Runs an action without the network, for a user (People.h) or for nobody.
    Reply ask(const QString& action, QVariantMap parameters = {}, qint64 user = 0);

    // For tests: an action answers this from now on, and the requests that came.
    void setReply(const QString& action, const Reply& reply) { replies[action] = reply; }
    void clearReply(const QString& action) { replies.remove(action); }
    void setFile(const QString& action, const QByteArray& content) { files[action] = content; }
    void setRawAnswer(const ServerAnswer& answer) { rawAnswer = answer; } // to everything
    void clearRawAnswer() { rawAnswer.reset(); }
    QList<ServerRequest> requests(const QString& action = {}) const; // all, or those for an action
    std::function<void(QJsonObject& answer)> distort;                // may change each answer of an action
    bool recordsRequests = true;

private:
    ServerAnswer answer(const ServerRequest& request);
    ServerAnswer answerAction(const ServerRequest& request);
    ServerAnswer answerPath(const ServerRequest& request);
    Reply reply(const ServerRequest& request);
    Reply replyToEach(const ServerRequest& request);
    QJsonObject envelope(const Reply& reply);
    ServerAnswer answerWith(const Reply& reply);

    const QString stateFolder;
    std::unique_ptr<standin::World> madeWorld;
    QMap<QString, Reply> replies;
    QMap<QString, QByteArray> files;
    std::optional<ServerAnswer> rawAnswer;
    QList<ServerRequest> received;
};
