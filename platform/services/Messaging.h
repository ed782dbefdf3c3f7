#pragma once

#include "platform/core/Activity.h"
#include "platform/core/AsyncTask.h"
#include "platform/core/Weak.h"

#include <QDateTime>
#include <QJsonObject>
#include <QTimer>
#include <QUrl>

class QTcpSocket;

// A message from one account to another. The service itself writes the sender.
struct ServiceMessage {
    QString id; // sent again under the same id, it still arrives once
    QString from;
    QString to;
    QString body;
    QVariantMap ext;
    QDateTime sent = {}; // by the service's clock
};

// What is not confirmed (Messaging::confirm) comes again at the next sign-in.
class MessagingDelegate {
public:
    virtual ~MessagingDelegate() = default;
    virtual void didReceiveMessages(const QList<ServiceMessage>& messages) = 0; // that arrive together
    virtual void didFinishReceivingMessages() {}                                // for now
    virtual void didSendMessage(const ServiceMessage&, const Error&) {}
    virtual void didLoginFromOtherDevice() {}
};

// The client of the service that carries messages between users: lines of JSON over one connection, as
// standin/messaging/Relay.h describes them. It keeps no history. Used on the main thread, where it calls
// back.
class Messaging : public QObject {
    Q_OBJECT
public:
    enum ErrorCode { NotConnected = 1, Refused };
    static Error notConnected();

    static Messaging& shared();
    Messaging();
    ~Messaging() override;

    void start(const QString& address, const QString& appKey, const QString& pushCertificate); // "host:port"
    void applicationWillEnterForeground();
    Weak<MessagingDelegate> delegate;

    // When the service is out of reach the task fails. Until it is logged off or refused, the client then
    // goes on trying, as it does after a lost connection.
    AsyncTask<> signIn(const QString& account, const QString& password);
    void logOff();

    const QString& account() const { return account_; } // that is signed in, or about to be
    bool isSignedIn() const { return signedIn; }        // stays while a lost connection is made again
    bool isSigningIn() const { return attempt.has_value(); }
    bool isConnected() const { return connected; }

    // Ends when the service has taken the message over. Waits for a sign-in that is under way.
    AsyncTask<> send(ServiceMessage message);
    void confirm(const ServiceMessage& received);

private:
    struct Outgoing {
        ServiceMessage message;
        AsyncTask<> task;
    };

    void connectNow();
    void write(const QJsonObject& line);
    void transmit(const ServiceMessage& message);
    void read();
    void take(const QJsonObject& line);
    void takeWelcome();
    void takeEndOfWaiting();
    void handOverMessages();
    void takeOutcome(const QString& id, const Error& error);
    void loseConnection();
    void giveUpAccount(const Error& error);
    void close(const Error& error);
    void end(Outgoing outgoing, const Error& error);
    void watchPatience();

    QUrl address;
    QJsonObject application;
    QString account_;
    QString password;
    bool signedIn = false;
    bool connected = false;

    QTcpSocket* socket = nullptr;
    std::optional<AsyncTask<>> attempt; // until what has waited is here
    QList<ServiceMessage> arrived;
    bool handsOverMore = false;
    QList<Outgoing> unanswered;
    std::optional<Activity> activity;
    QTimer patience;
    Subscription nextAttempt;
    int failedAttempts = 0;
};
