#pragma once

#include "platform/ui/web/WebHost.h"

#include <QImage>

// One page in the web host, as the application holds it.
class WebPage {
public:
    explicit WebPage(const WebHost::Listener& listener);
    ~WebPage();

    void tell(WebMessage::Kind kind, const QVariantList& values = {});
    // Waits for the answer. Once one is overdue, all questions go unanswered at once until it has come.
    QVariant ask(WebMessage::Kind kind, QVariantList values, double seconds);
    bool isResponding() const { return overdue == 0; }

    // The latest frame lies in the shared memory; `framePart` is its place in the viewport.
    const QImage& frame() const { return frame_; }
    const QRect& framePart() const { return framePart_; }

private:
    void receive(const WebMessage& message);
    void takeFrame(const WebMessage& message);

    const WebHost::Listener listener;
    const std::shared_ptr<WebHost> host = WebHost::shared();
    const int id;
    WebFrames frames;
    QImage frame_;
    QRect framePart_;
    int questions = 0;
    int overdue = 0;
};
