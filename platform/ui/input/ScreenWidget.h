#pragma once

#include "platform/ui/UIEvent.h"

#include <QWidget>

class LayerRenderer;

// The desktop window that shows the phone's screen and turns mouse, wheel and keyboard into its events.
// With Ctrl held the mouse pinches with two fingers, mirrored at the screen's middle; with Shift too, or with
// the right button alone, both go side by side. F2 shakes the phone. The mouse's back button and Alt+Left are
// Escape. A file that is dropped is handed over as one from another application.
class ScreenWidget : public QWidget {
    Q_OBJECT
public:
    ScreenWidget();
    ~ScreenWidget() override;

    void refresh(); // shows what has changed
    void comeToFront();
    QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;
    QRect onDesktop(const QRectF& rect) const; // where a part of the phone's screen lies

protected:
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void changeEvent(QEvent* event) override;
    void closeEvent(QCloseEvent* event) override;
    void dragEnterEvent(QDragEnterEvent* event) override;
    void dragMoveEvent(QDragMoveEvent* event) override;
    void dropEvent(QDropEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void keyReleaseEvent(QKeyEvent* event) override;
    void inputMethodEvent(QInputMethodEvent* event) override;
    bool focusNextPrevChild(bool) override { return false; } // Tab belongs to the screens

private:
    void turn();
    void press(const QMouseEvent& event, bool isSecondOfTwo);
    double zoom() const; // widget pixels a point
    QPointF corner() const;
    QPointF onScreen(const QPointF& position) const;
    QPointF secondFinger(const QPointF& first) const;

    std::unique_ptr<LayerRenderer> renderer;
    QImage frame;
    double frameScale = 0;
    UITouch* finger = nullptr;
    UITouch* second = nullptr;
    QPointF sideStep; // from the first finger to the second, when they go side by side
};
