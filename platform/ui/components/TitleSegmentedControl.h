/*
 * Keeps the titles and the chosen index behind setters that renew the layout, while the line's
 * look and the text styles are plain members that take effect at the next layout. Subclasses move
 * the line or resize the segments through two virtual methods, which the layout calls for each new
 * arrangement.
 */
#pragma once

#include "platform/ui/NSAttributedString.h"
#include "platform/ui/UIControl.h"
#include "platform/ui/UILabel.h"

// Titles of equal width, of which the chosen one is marked by a line. Sends ValueChanged for taps.
class TitleSegmentedControl : public UIControl {
    Q_OBJECT
    Q_PROPERTY(QStringList sectionTitles READ sectionTitles WRITE setSectionTitles)
    Q_PROPERTY(int selectedSegmentIndex READ selectedSegmentIndex WRITE setSelectedSegmentIndex NOTIFY
                   selectedSegmentIndexChanged)
    Q_PROPERTY(IndicatorLocation selectionIndicatorLocation MEMBER selectionIndicatorLocation)
    Q_PROPERTY(IndicatorStyle selectionStyle MEMBER selectionStyle)
    Q_PROPERTY(double selectionIndicatorHeight MEMBER selectionIndicatorHeight)
    Q_PROPERTY(double selectionIndicatorOffset MEMBER selectionIndicatorOffset)
    Q_PROPERTY(QColor selectionIndicatorColor MEMBER selectionIndicatorColor)
public:
    // The line is measured from the top edge or from the bottom edge, and the offset moves it
    // inwards from there.
    enum IndicatorLocation { LocationUp, LocationDown };
    // Registers the names with Qt's meta-object system, so that the property can be set by name.
    Q_ENUM(IndicatorLocation)
    enum IndicatorStyle { TextWidthStripe, FullWidthStripe };
    Q_ENUM(IndicatorStyle)

    TitleSegmentedControl() : TitleSegmentedControl(QStringList()) {}
    explicit TitleSegmentedControl(const QStringList& titles);

    const QStringList& sectionTitles() const { return titles; }
    void setSectionTitles(const QStringList& titles);
    int selectedSegmentIndex() const { return selected; }
    // Changes without animation; this is the form the property writes through.
    void setSelectedSegmentIndex(int index) { setSelectedSegmentIndex(index, false); }
    void setSelectedSegmentIndex(int index, bool animated);
    // Sent for taps and for code alike, but not if the index stays the same.
    Q_SIGNAL void selectedSegmentIndexChanged();

    // Call setNeedsLayout() after a change.
    QVariantMap titleTextAttributes, selectedTitleTextAttributes;
    QColor selectionIndicatorColor;
    IndicatorLocation selectionIndicatorLocation = LocationUp;
    IndicatorStyle selectionStyle = TextWidthStripe;
    double selectionIndicatorHeight = 3;
    double selectionIndicatorOffset = 0; // from the edge inwards
    // Left and right widen each segment in the natural size: a title of 40 asks for 50.
    UIEdgeInsets segmentEdgeInset = makeInsets(0, 5, 0, 5);

    void layoutSubviews() override;
    QSizeF intrinsicContentSize() const override;
    QSizeF sizeThatFits(const QSizeF&) const override { return intrinsicContentSize(); }

protected:
    // For subclasses: where the line and the segments lie.
    virtual QRectF frameForSelectionIndicator() const;
    // Segments are placed and taps divided by this one width from x = 0, so an override has to
    // keep them equal and side by side.
    virtual double segmentWidth() const;
    double titleWidth(int index) const; // as it is when chosen
    void endTracking(UITouch* touch, const UIEvent& event) override;

private:
    QVariantMap attributesFor(int index) const;

    QStringList titles;
    // An index outside the titles, such as -1, is kept and marks nothing.
    int selected = 0;
    Ref<UIView> indicator;
    // One for each title in the same order, made anew by setSectionTitles().
    QList<Ref<UILabel>> labels;
};
