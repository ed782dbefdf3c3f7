#pragma once

#include "platform/ui/web/WebChannel.h"

#include <QTimer>
#include <QWebEngineView>

// A window on the part of a page's view that is in sight. What changes there goes into the shared frames.
class Viewport : public QWidget {
public:
    Viewport(int memory, int page);

    // Of the marks that the page's agent puts into the last corner. Neither frames nor pictures show them.
    static QRgb markColor(int number) { return 0xff2b6f00 | (number & 0xff); }

    std::function<void(int slot, const QRect& part)> drawn;

    QWebEngineView& view() { return view_; }
    void showPart(int top, int height);
    void resizePage(const QSize& size);
    void frameTaken();
    // At once while nothing is in sight. Of a page with content, blank frames don't count for a while.
    void afterNextFrame(bool hasContent, const std::function<void()>& then);
    QImage capture(const QRect& rect);
    QRgb cornerColor();
    void sendToPage(QEvent&& event);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void place();
    void drawFrame();
    void endWaiting();
    void draw(QImage& image, const QRect& rect);
    void drawWithMark(QImage& image, const QRect& rect);

    QWebEngineView view_{this};
    WebFrames frames;
    QTimer nextFrame;
    QTimer blankLimit; // runs while blank frames don't count
    QList<std::function<void()>> afterFrame;
    int top = 0;
    int partHeight = 0;
    int slot = 0;
    bool isSlotFree = true;
    bool hasChanged = false;
    bool isDrawing = false;
};
