#pragma once

#include "platform/ui/UIControl.h"

class ZQGridView;

class ZQGridViewCell : public UIControl {
    Q_OBJECT
public:
    explicit ZQGridViewCell(const QString& reuseIdentifier = {}) : reuseIdentifier(reuseIdentifier) {
        setExclusiveTouch(true);
    }

    const QString reuseIdentifier; // a cell without one isn't used again
    QVariant userInfo;

    virtual void prepareForReuse() { userInfo.clear(); }
    // How much wider and higher the cell becomes in a zoom.
    virtual QSizeF scaleForScaleRatio(double ratio) const { return {ratio, ratio}; }
};

class ZQGridViewDataSource {
public:
    virtual ~ZQGridViewDataSource() = default;
    virtual int numberOfCellsInGridView(ZQGridView*) = 0;
    virtual Ref<ZQGridViewCell> gridViewCellForIndex(ZQGridView*, int index) = 0;
};

class ZQGridViewDelegate {
public:
    virtual ~ZQGridViewDelegate() = default;
    virtual QSizeF gridViewSizeForCellAtIndex(ZQGridView*, int index) = 0; // at the grid's zoomScale

    virtual void gridViewDidScroll(ZQGridView*) {} // a move that the program asked for has ended
    virtual void gridViewWillBeginDragging(ZQGridView*) {}
    virtual void gridViewDidEndDragging(ZQGridView*, bool /*willDecelerate*/) {}
    virtual void gridViewDidEndDecelerating(ZQGridView*) {}
    virtual bool gridViewShouldBeginZoom(ZQGridView*) { return false; }
};
