/*
 * Declares a control that holds a page count, a current page and the look of the dots, open to
 * Qt's property system as well as to direct calls. The size it asks for follows from the page
 * count and not from the room it is offered.
 */
#pragma once

#include "platform/ui/UIControl.h"

// A dot for each page; that of the current one stands out.
class UIPageControl : public UIControl {
    Q_OBJECT
    Q_PROPERTY(int numberOfPages READ numberOfPages WRITE setNumberOfPages)
    Q_PROPERTY(int currentPage READ currentPage WRITE setCurrentPage)
    Q_PROPERTY(bool hidesForSinglePage READ hidesForSinglePage WRITE setHidesForSinglePage)
    Q_PROPERTY(QColor pageIndicatorTintColor READ pageIndicatorTintColor WRITE setPageIndicatorTintColor)
    Q_PROPERTY(QColor currentPageIndicatorTintColor READ currentPageIndicatorTintColor WRITE
                   setCurrentPageIndicatorTintColor)
public:
    using UIControl::UIControl;

    int numberOfPages() const { return pages; }
    void setNumberOfPages(int count);
    int currentPage() const { return current; }
    void setCurrentPage(int page); // kept within the pages
    bool hidesForSinglePage() const { return hidesSingle; }
    void setHidesForSinglePage(bool hides);
    const QColor& pageIndicatorTintColor() const { return dotColor; }
    void setPageIndicatorTintColor(const QColor& color);
    const QColor& currentPageIndicatorTintColor() const { return currentColor; }
    void setCurrentPageIndicatorTintColor(const QColor& color);

    // Takes a count of its own, so a size can be worked out without changing the control. It does
    // not look at hidesSingle: a hidden single dot still takes its room.
    QSizeF sizeForNumberOfPages(int count) const;

    void drawRect(QPainter& painter, const QRectF& rect) override;
    QSizeF intrinsicContentSize() const override { return sizeForNumberOfPages(pages); }
    QSizeF sizeThatFits(const QSizeF&) const override { return intrinsicContentSize(); }

protected:
    void endTracking(UITouch* touch, const UIEvent& event) override;

private:
    int pages = 0;
    // Counts from 0, and stays 0 while there are no pages.
    int current = 0;
    bool hidesSingle = false;
    // The last value is the alpha, so this is white at 90 of 255, about a third.
    QColor dotColor{255, 255, 255, 90};
    QColor currentColor{Qt::white};
};
