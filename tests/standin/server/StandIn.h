#pragma once

#include "tests/standin/server/HTTPServer.h"

#include <QJsonObject>

#include <optional>

// Plays the seller's servers on this machine: answers the actions of the API, serves books with ranges, and
// pages and pictures as they lie in its folder "files".
//
// An action without state is a file "answers/<action>.json" with the answer's data. One that remembers things
// is a function, declared in a .cpp of its own beside this file:
//     STANDIN_ACTION(touristsLogin, [](StandIn& seller, const ServerRequest& request) { … })
class StandIn {
public:
    // What an action answers: its data, or why not.
    struct Reply {
        QJsonObject data;
        int code = 0;
        QString message;
    };
    using Action = Reply (*)(StandIn& seller, const ServerRequest& request);
    static bool add(const QString& action, Action f);

    static QString folder(); // of answers, books and files

    StandIn();

    HTTPServer server; // can be started, stopped, slow and unreliable
    QString address(const QString& path = {}) const;
    QString api() const { return address("/api"); }

    // For tests: an action answers this from now on, and the requests that came.
    void setReply(const QString& action, const Reply& reply);
    void setRawAnswer(const ServerAnswer& answer) {
        rawAnswer = answer;
    } // to everything: an error page, nonsense
    void clearRawAnswer() { rawAnswer.reset(); }
    QList<ServerRequest> requests(const QString& action = {}) const; // all, or those for an action

    QVariantMap state; // what actions remember, by names of their own
    QJsonObject envelope(const QString& action,
                         const ServerRequest& request); // the whole answer to an action

private:
    ServerAnswer answer(const ServerRequest& request);
    Reply reply(const QString& action, const ServerRequest& request);

    QMap<QString, Reply> replies;
    std::optional<ServerAnswer> rawAnswer;
    QList<ServerRequest> received;
};

#define STANDIN_ACTION(name, ...)                                                                            \
    [[maybe_unused]] static const bool name##IsAnswered = StandIn::add(#name, __VA_ARGS__);
