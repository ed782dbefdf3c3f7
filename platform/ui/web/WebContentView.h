#pragma once

#include "platform/core/Activity.h"
#include "platform/ui/UIScrollView.h"

#include <QTimer>

class WebPage;
struct WebMessage;

// The inside of a web view: shows a page's frames, keeps the page's size and offset in step with its own, and
// passes on fingers and keys. Of a tall view only the part around the screen is drawn.
class WebContentView : public UIScrollView {
    Q_OBJECT
public:
    static inline int drawingPatience = 30'000; // milliseconds, for a busy machine

    WebContentView();

    void showPage(const std::shared_ptr<WebPage>& page); // or none
    void setHasDocument(bool has);                       // one that has finished loading
    void receive(const WebMessage& message);
    QPointF viewportOrigin() const; // in the content
    void watchSurroundings();       // the views around, whose movements bring another part into sight
    QImage capture(const QRectF& rect, double patience);
    bool takeTap();

    void drawRect(QPainter& painter, const QRectF& rect) override;
    void didMoveToWindow() override { watchSurroundings(); }
    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void touchesMoved(const UITouches& touches, const UIEvent& event) override;
    void touchesEnded(const UITouches& touches, const UIEvent& event) override;
    void touchesCancelled(const UITouches& touches, const UIEvent& event) override;
    bool canBecomeFirstResponder() const override { return isEditing; }
    bool keyPressed(QKeyEvent& event) override;
    bool inputMethodTyped(QInputMethodEvent& event) override;

private:
    // What the page has been told. A view taller than the engine can draw slides its viewport along.
    struct Placement {
        QSize viewport;
        QPointF offset;
        int partTop = 0;
        int partHeight = 0;
    };

    QImage captureInViewport(const QRectF& rect, double patience);
    void place();
    void awaitFrame();
    QRectF partAroundScreen() const;
    void fitContent();
    void followScroll(const QPointF& offset);
    void setEditing(bool editing);
    void sendFinger(const QString& event, const UITouches& touches);
    void sendTap(const QPointF& point);

    std::shared_ptr<WebPage> page;
    Placement told;
    QSizeF documentSize;
    QList<QMetaObject::Connection> surroundings;
    bool isEditing = false;
    bool hasDocument = false;
    std::optional<double> lastTap; // when, until it is taken
    int framesAwaited = 0;
    std::optional<Activity> drawing; // until the frames have caught up with the placement
    QTimer drawingLimit;             // in real time: the phone's may stand still while work is under way
};
