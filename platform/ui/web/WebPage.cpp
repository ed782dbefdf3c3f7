/*
 * Sends messages under the page's number and takes in what the host sends back, keeping the newest
 * frame before the listener hears of it. A question blocks until its answer comes; once one runs
 * out of time, further ones return empty at once until the late answer arrives through receive.
 */
#include "platform/ui/web/WebPage.h"

// Members are set in the order of their declaration: open must have enlarged the memory before
// `frames` maps the page's part.
WebPage::WebPage(const WebHost::Listener& listener)
    : listener(listener),
      id(host->open(std::bind_front(&WebPage::receive, this))),
      frames(host->memory(), id) {}

WebPage::~WebPage() { host->close(id); }

void WebPage::tell(WebMessage::Kind kind, const QVariantList& values) {
    host->channel().send({kind, id, values});
}

QVariant WebPage::ask(WebMessage::Kind kind, QVariantList values, double seconds) {
    if (!isResponding()) return {};
    const int question = ++questions;
    values.prepend(question);
    tell(kind, values);

    // The host does nothing else while it waits for a verdict, on whichever page.
    const auto isUrgent = [&](const WebMessage& message) {
        return message.kind == WebMessage::MayNavigate ||
               (message.kind == WebMessage::Answer && message.page == id && message.number(0) == question);
    };
    const QDeadlineTimer deadline(qint64(seconds * 1000));
    while (const auto message = host->channel().waitFor(isUrgent, deadline)) {
        if (message->kind == WebMessage::Answer) return message->values.value(1);
        // Passed on at once, while messages of other kinds stay in the inbox. The deadline runs on
        // meanwhile.
        host->channel().received(*message);
    }
    overdue = question;
    return {};
}

void WebPage::receive(const WebMessage& message) {
    if (message.kind == WebMessage::Answer && message.number(0) == overdue) overdue = 0;
    if (message.kind == WebMessage::Frame) takeFrame(message);
    WebHost::Listener{listener}(message); // a copy: it may end this page
}

void WebPage::takeFrame(const WebMessage& message) {
    const QRect part(0, message.number(1), message.number(2), message.number(3));
    if (const uchar* pixels = frames.pixels(message.number(0), part.size())) {
        // The image wraps the shared memory without a copy, so it is valid only as long as
        // `frames`.
        frame_ = QImage(pixels, part.width() * WebFrames::scale, part.height() * WebFrames::scale,
                        QImage::Format_ARGB32_Premultiplied);
        framePart_ = part;
    }
    // Also sent for a frame that didn't fit, since the host learns from it that the other slot is
    // free.
    tell(WebMessage::FrameTaken);
}
