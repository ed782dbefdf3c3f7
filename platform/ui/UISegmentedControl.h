/*
 * Declares a control that keeps a list of segments and the index of the selected one. Callers
 * change segments by index; size and places are worked out from the list on demand and not stored.
 * A touch is followed in pressedIndex and becomes the selection only when it ends.
 */
#pragma once

#include "platform/ui/StateValues.h"
#include "platform/ui/UIImage.h"

// A row of choices of which one is taken.
class UISegmentedControl : public UIControl {
    Q_OBJECT
    Q_PROPERTY(QStringList items READ items WRITE setItems)
    Q_PROPERTY(int selectedSegmentIndex READ selectedSegmentIndex WRITE setSelectedSegmentIndex NOTIFY
                   selectedSegmentIndexChanged)
    Q_PROPERTY(bool momentary MEMBER momentary)
public:
    // Below every real index, so it can be compared with a loop's index without a separate test.
    static constexpr int NoSegment = -1;

    // Starts with no segments, hence no width, but with the full bar height.
    UISegmentedControl() : UISegmentedControl(QStringList()) {}
    explicit UISegmentedControl(const QStringList& titles);

    int numberOfSegments() const { return segments.size(); }
    QStringList items() const; // the titles
    void setItems(const QStringList& titles);
    // Both forms accept animated, but the segment appears at once either way.
    void insertSegment(const QString& title, int index, bool animated = false);
    void insertSegment(const UIImage& image, int index, bool animated = false);
    void removeAllSegments();

    QString titleForSegment(int index) const;
    void setTitle(const QString& title, int index);
    void setImage(const UIImage& image, int index);
    void setEnabled(bool enabled, int index);
    using UIControl::setEnabled;
    void setWidth(double width, int index); // 0: shares the room that is left
    QList<QRectF> rects() const;            // where the segments lie

    int selectedSegmentIndex() const { return selectedIndex; }
    // Sends the signal but no ValueChanged; that action is kept for touches.
    void setSelectedSegmentIndex(int index);
    Q_SIGNAL void selectedSegmentIndexChanged();
    bool momentary = false; // a choice is told and not kept

    // Attributes by the names of NSAttributedString.
    void setTitleTextAttributes(const QVariantMap& attributes, State state);
    QVariantMap titleTextAttributes(State state) const { return titleAttributes.own(state); }

    void drawRect(QPainter& painter, const QRectF& rect) override;
    QSizeF intrinsicContentSize() const override;
    // The offered size is ignored.
    QSizeF sizeThatFits(const QSizeF& size) const override;
    // The tint is read while painting, so a repaint is enough.
    void tintColorDidChange() override { setNeedsDisplay(); }

protected:
    bool beginTracking(UITouch* touch, const UIEvent& event) override;
    bool continueTracking(UITouch* touch, const UIEvent& event) override;
    void endTracking(UITouch* touch, const UIEvent& event) override;

private:
    // Holds a title or an image: setting one clears the other, while width and enabled stay.
    struct Segment {
        QString title;
        UIImage image;
        double width = 0;
        bool enabled = true;
    };

    // To be called after a change to segments or titleAttributes, or the old size and picture
    // remain.
    void changed();
    double naturalWidth(const Segment& segment) const;
    int segmentAt(const QPointF& point) const;
    void drawSegment(QPainter& painter, int index, const QRectF& rect) const;

    QList<Segment> segments;
    StateValues<QVariantMap> titleAttributes;
    int selectedIndex = NoSegment;
    // Set only while a touch is tracked; it may differ from selectedIndex.
    int pressedIndex = NoSegment;
};
