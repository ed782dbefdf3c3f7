#pragma once

#include <QDeadlineTimer>
#include <QLocalSocket>
#include <QVariantList>

#include <functional>
#include <optional>

// All that the application and the web host say to each other. Lengths are in points.
struct WebMessage {
    enum Kind {
        // To the host. A page opens with its first message.
        Close,
        AddScript,    // source; runs before the scripts of each document
        TakeNoDrawings, // of the web's pictures only those of pixels; before the first load
        LoadRequest,  // load number, address, method, headers, body
        LoadText,     // load number, HTML, base address
        Go,           // load number, steps in the history; 0 reloads
        Stop,         // load number
        Verdict,      // question number, whether the page may go there
        Resize,       // width, height
        Scroll,       // x, y
        ShowPart,     // top, height: what frames hold of the viewport
        FrameTaken,   // the other slot is free
        AwaitFrame,   // question number
        Evaluate,     // question number (0: no answer), script
        Capture,      // question number, x, y, width, height, milliseconds to wait for the engine
        OfferPicture, // name, bytes
        Finger,       // the name of a touch event, x, y
        Tap,          // x, y
        Key,          // key, modifiers, text
        Type,         // text
        // From the host.
        Answer,      // question number, values
        MayNavigate, // question number, address, navigation type
        Started,     // load number
        Progress,    // load number, fraction
        Finished,    // load number
        Drawn,       // load number; the finished document is in the frames
        Failed,      // load number, code of URLError
        Moved,       // address, can go back, can go forward
        Measured,    // the document's width, height
        LaidOut,     // the document's text has its place, or one more of its pictures
        Scrolled,    // x, y; by the page itself
        Editing,     // whether a field has the focus
        Posted,      // text from the page's scripts, the page's origin
        Frame,       // slot, top, width, height
        CaughtUp,    // question number; the frames show the size and part told before it
        Unprotected, // of all pages: the engine runs without its sandbox
        Crashed
    };

    Kind kind;
    int page;
    QVariantList values;

    int number(int index) const { return values.value(index).toInt(); }
    double real(int index) const { return values.value(index).toDouble(); }
    bool flag(int index) const { return values.value(index).toBool(); }
    QString text(int index) const { return values.value(index).toString(); }
    QByteArray bytes(int index) const { return values.value(index).toByteArray(); }
};

namespace WebScheme {
inline const QByteArray bundle = "velmora-bundle"; // the origin of texts without a server; serves nothing
inline const QByteArray local = "velmora-local";   // what the application has handed to a page
}

// A page's two frames in the memory that both programs share: the host draws into one while the other is
// shown.
class WebFrames {
public:
    static constexpr int scale = 2;
    static constexpr qint64 slotSize = 32 << 20;
    static constexpr qint64 endOf(int page) { return (page + 1) * 2 * slotSize; }

    WebFrames(int memory, int page);
    ~WebFrames(); // gives the memory back
    Q_DISABLE_COPY(WebFrames)

    uchar* pixels(int slot, const QSize& points) const; // null for a size that doesn't fit

private:
    uchar* start;
};

// One end of the socket between the two programs.
class WebChannel : public QObject {
public:
    using Test = std::function<bool(const WebMessage&)>;

    explicit WebChannel(int descriptor);

    std::function<void(const WebMessage&)> received;
    std::function<void()> closed;

    void send(const WebMessage& message);
    // Blocks, without an event loop, until such a message has come. The others are received later, in order.
    std::optional<WebMessage> waitFor(const Test& isWanted, const QDeadlineTimer& deadline);

private:
    bool hasWholeMessage();
    void read();
    void deliver();

    QLocalSocket socket;
    QList<WebMessage> inbox;
};
