#pragma once

#include "platform/webhost/Document.h"
#include "platform/webhost/Viewport.h"

class Profile;
class QWebEngineLoadingInfo;

// The host's side of one web view: does what the application's messages ask, and tells what happens.
class HostedPage : public QObject {
public:
    HostedPage(int id, Profile& profile, WebChannel& channel, int memory);
    ~HostedPage() override;

    void receive(const WebMessage& message);

private:
    void tell(WebMessage::Kind kind, const QVariantList& values = {}) { channel.send({kind, id, values}); }
    void watchDocument();
    void passOn(const QString& origin, const QString& report, const QVariantList& values);

    void beginLoad(int number);
    void loadRequest(const WebMessage& message);
    void loadText(const QString& html, const QUrl& base);
    void go(int steps);
    bool mayNavigate(const QUrl& address, QWebEnginePage::NavigationType type);
    void loadingChanged(const QWebEngineLoadingInfo& info);
    void tellPlace();

    void resize(const QSize& size);
    void awaitSize(const QDeadlineTimer& deadline);
    void performWaiting();
    void perform(const WebMessage& message);
    void evaluate(int question, const QString& script);
    void capture(int question, const QRect& rect, int patience);
    void awaitMark(QRgb color, const QDeadlineTimer& deadline, const std::function<void()>& then);
    void tap(const QPointF& point);

    const int id;
    Profile& profile;
    WebChannel& channel;
    Viewport viewport;
    Document* document;

    int load = 0;
    bool awaitsStart = false;     // what ends before that belongs to the load before
    bool isOwnNavigation = false; // the application asked for it, and needn't be asked
    int questions = 0;
    bool isResizing = false;
    QTimer tapUnderWay;
    QList<WebMessage> waiting;
};
