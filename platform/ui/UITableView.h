#pragma once

#include "platform/ui/UIScrollView.h"
#include "platform/ui/UITableViewCell.h"
#include "platform/ui/UITableViewHeaderFooterView.h"
#include "platform/ui/lists/ListChanges.h"
#include "platform/ui/lists/ReusePool.h"
#include "platform/ui/lists/TableRows.h"

#include <map>

class UITableView;

// What a table shows.
class UITableViewDataSource {
public:
    virtual ~UITableViewDataSource() = default;
    virtual int numberOfSectionsInTableView(UITableView*) { return 1; }
    virtual int numberOfRowsInSection(UITableView*, int section) = 0;
    virtual Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath&) = 0;
    virtual QString titleForHeaderInSection(UITableView*, int /*section*/) { return {}; }
    virtual QString titleForFooterInSection(UITableView*, int /*section*/) { return {}; }
};

// How a table looks and what a tap does. Where nothing is said, the table's own measures hold.
class UITableViewDelegate : public UIScrollViewDelegate {
public:
    virtual double heightForRow(UITableView*, const NSIndexPath&);
    virtual double estimatedHeightForRow(UITableView*, const NSIndexPath&);
    virtual double heightForHeaderInSection(UITableView*, int section);
    virtual double heightForFooterInSection(UITableView*, int section);
    virtual Ref<UIView> viewForHeaderInSection(UITableView*, int /*section*/) { return nullptr; }
    virtual Ref<UIView> viewForFooterInSection(UITableView*, int /*section*/) { return nullptr; }
    virtual void willDisplayCell(UITableView*, UITableViewCell*, const NSIndexPath&) {}
    virtual void didEndDisplayingCell(UITableView*, UITableViewCell*, const NSIndexPath&) {}
    virtual bool shouldHighlightRow(UITableView*, const NSIndexPath&) { return true; }
    virtual NSIndexPath willSelectRow(UITableView*, const NSIndexPath& path) {
        return path;
    } // {}: not at all
    virtual void didSelectRow(UITableView*, const NSIndexPath&) {}
    virtual void didDeselectRow(UITableView*, const NSIndexPath&) {}
};

// Rows below each other, in sections. Only the rows in sight have cells, which are used again for others.
class UITableView : public UIScrollView {
    Q_OBJECT
    Q_PROPERTY(Style style READ style WRITE setStyle)
    Q_PROPERTY(double rowHeight READ rowHeight WRITE setRowHeight)
    Q_PROPERTY(double estimatedRowHeight READ estimatedRowHeight WRITE setEstimatedRowHeight)
    Q_PROPERTY(double sectionHeaderHeight READ sectionHeaderHeight WRITE setSectionHeaderHeight)
    Q_PROPERTY(double sectionFooterHeight READ sectionFooterHeight WRITE setSectionFooterHeight)
    Q_PROPERTY(SeparatorStyle separatorStyle READ separatorStyle WRITE setSeparatorStyle)
    Q_PROPERTY(QColor separatorColor READ separatorColor WRITE setSeparatorColor)
    Q_PROPERTY(UIEdgeInsets separatorInset READ separatorInset WRITE setSeparatorInset)
    Q_PROPERTY(Ref<UIView> tableHeaderView READ tableHeaderView WRITE setTableHeaderView)
    Q_PROPERTY(Ref<UIView> tableFooterView READ tableFooterView WRITE setTableFooterView)
    Q_PROPERTY(Ref<UIView> backgroundView READ backgroundView WRITE setBackgroundView)
    Q_PROPERTY(bool allowsSelection MEMBER allowsSelection)
    Q_PROPERTY(bool allowsMultipleSelection MEMBER allowsMultipleSelection)
    Q_PROPERTY(bool editing READ isEditing WRITE setEditing)
    Q_CLASSINFO("prototypes", "yes")
public:
    enum Style {
        Plain,  // headers stay at the upper edge while their section is in sight
        Grouped // sections stand apart
    };
    Q_ENUM(Style)
    enum SeparatorStyle { SeparatorNone, SeparatorSingleLine };
    Q_ENUM(SeparatorStyle)
    enum ScrollPosition { ScrollNone, ScrollTop, ScrollMiddle, ScrollBottom }; // none: as little as it takes
    enum RowAnimation { Automatic, NoAnimation, Fade, FromLeft, FromRight, FromTop, FromBottom };

    static constexpr double automaticDimension = -1; // as high as the content's constraints ask for

    UITableView() : UITableView(QRectF()) {}
    explicit UITableView(const QRectF& frame, Style style = Plain);
    ~UITableView() override;

    Weak<UITableViewDataSource> dataSource() const { return dataSource_; }
    void setDataSource(const Weak<UITableViewDataSource>& dataSource);
    Weak<UITableViewDelegate> delegate() const { return delegate_; }
    void setDelegate(const Weak<UITableViewDelegate>& delegate);

    // Cells and headers by identifier: from a class, from a layout file, or as the maker makes them.
    void registerClass(const QString& className, const QString& identifier);
    void registerNib(const QString& nibName, const QString& identifier);
    void registerCell(const QString& identifier, const ReusePool::Maker& maker);
    void registerPrototype(const QString& identifier, const ReusePool::Maker& maker) override {
        registerCell(identifier, maker);
    }
    template <typename Cell>
    void registerClass(const QString& identifier) {
        registerCell(identifier, [] { return make<Cell>(); });
    }
    // Null for an identifier that nobody has registered while none of its cells is at rest.
    Ref<UITableViewCell> dequeueReusableCell(const QString& identifier);
    Ref<UITableViewHeaderFooterView> dequeueReusableHeaderFooterView(const QString& identifier);
    // A cell of that kind which is never shown, for measuring.
    UITableViewCell* templateCell(const QString& identifier);
    // The height that the template asks for in this table once it has been filled, separator included.
    double heightOfTemplateCell(const QString& identifier, const std::function<void(UITableViewCell&)>& fill);

    Style style() const { return style_; }
    void setStyle(Style style);
    double rowHeight() const { return rowHeight_; }
    void setRowHeight(double height);
    double estimatedRowHeight() const { return estimatedRowHeight_; } // 0: every row is measured at once
    void setEstimatedRowHeight(double height);
    double sectionHeaderHeight() const { return sectionHeaderHeight_; }
    void setSectionHeaderHeight(double height);
    double sectionFooterHeight() const { return sectionFooterHeight_; }
    void setSectionFooterHeight(double height);

    // Above the first and below the last section; as high as they come, as wide as the table.
    UIView* tableHeaderView() const { return tableHeader.get(); }
    void setTableHeaderView(const Ref<UIView>& view);
    UIView* tableFooterView() const { return tableFooter.get(); }
    void setTableFooterView(const Ref<UIView>& view);
    UIView* backgroundView() const { return background.get(); } // behind the rows, standing still
    void setBackgroundView(const Ref<UIView>& view);

    SeparatorStyle separatorStyle() const { return separatorStyle_; }
    void setSeparatorStyle(SeparatorStyle style);
    const QColor& separatorColor() const { return separatorColor_; }
    void setSeparatorColor(const QColor& color);
    const UIEdgeInsets& separatorInset() const { return separatorInset_; } // left and right matter
    void setSeparatorInset(const UIEdgeInsets& inset);
    double separatorThickness() const; // what the separator adds to a row's height

    void reloadData();
    int numberOfSections();
    int numberOfRowsInSection(int section);

    // Changes in step with the data source, which has changed already. Between begin and end, deletions,
    // reloads and moves name rows as they were before, insertions as they will be after all of them.
    void beginUpdates();
    void endUpdates();
    void performBatchUpdates(const std::function<void()>& updates, const Completion& completion = {});
    void insertRows(const NSIndexPaths& paths, RowAnimation animation = Automatic);
    void deleteRows(const NSIndexPaths& paths, RowAnimation animation = Automatic);
    void reloadRows(const NSIndexPaths& paths, RowAnimation animation = Automatic);
    void moveRow(const NSIndexPath& from, const NSIndexPath& to);
    void insertSections(const QList<int>& sections, RowAnimation animation = Automatic);
    void deleteSections(const QList<int>& sections, RowAnimation animation = Automatic);
    void reloadSections(const QList<int>& sections, RowAnimation animation = Automatic);

    // Cells in sight; null or no path for all others.
    UITableViewCell* cellForRow(const NSIndexPath& path) const;
    QList<UITableViewCell*> visibleCells() const;
    NSIndexPaths indexPathsForVisibleRows() const;
    NSIndexPath indexPathForCell(const UITableViewCell* cell) const;
    NSIndexPath indexPathForRowAtPoint(const QPointF& point);
    UIView* headerViewForSection(int section) const;
    QRectF rectForRow(const NSIndexPath& path);
    QRectF rectForHeaderInSection(int section);
    void scrollToRow(const NSIndexPath& path, ScrollPosition position, bool animated);

    bool allowsSelection = true;
    bool allowsMultipleSelection = false;
    NSIndexPath indexPathForSelectedRow() const;
    const NSIndexPaths& indexPathsForSelectedRows() const { return selection; }
    // Neither asks nor tells the delegate.
    void selectRow(const NSIndexPath& path, bool animated, ScrollPosition position = ScrollNone);
    void deselectRow(const NSIndexPath& path, bool animated);

    // Handed on to the cells, which show it in their own ways.
    bool isEditing() const { return editing; }
    void setEditing(bool isEditing) { setEditing(isEditing, false); }
    virtual void setEditing(bool editing, bool animated);

    void layoutSubviews() override;
    bool edgesMeasureContent() const override { return false; }

protected:
    UIScrollViewDelegate* scrollDelegate() const override { return delegate_.get(); }

private:
    friend class UITableViewCell;
    struct Arrivals; // how rows come in while a change is shown

    UITableViewDelegate& asked() const;

    // What there is
    void load();
    void loadIfNeeded();
    double heightOfSectionView(int section, bool isHeader);
    void heightsChanged();
    double rowsTop() const;
    QRectF rectOf(const NSIndexPath& place) const;

    // What is in sight
    void layOutRows();
    void layOutEnds();
    void forgetCells();
    void retireRowsOutOfSight();
    NSIndexPath firstUnmeasured(double top) const;
    void measureRowsAt(double top);
    double measure(const NSIndexPath& path);
    void showRows();
    void showCell(const NSIndexPath& path);
    void showSectionViews();
    void showSectionView(const NSIndexPath& place, double y);
    Ref<UIView> makeSectionView(const NSIndexPath& place);
    Ref<UITableViewCell> makeCell(const NSIndexPath& path);
    void separate(UITableViewCell& cell, const NSIndexPath& path) const;
    void retire(const NSIndexPath& path, const Ref<UITableViewCell>& cell);
    void retireSectionView(const Ref<UIView>& view);
    void removeRetired();
    QPointF offsetShowing(const NSIndexPath& path, ScrollPosition position) const;

    // Changes
    void change(RowAnimation animation, const std::function<void()>& note);
    void showChanges(ListChanges changes);
    void keepMeasures(const ListChanges& changes, const TableRows& before);
    QList<Ref<UITableViewCell>> placeCellsAnew(const ListChanges& changes);

    // Touches
    void pressCell(UITableViewCell& cell);
    void releaseCell(UITableViewCell& cell, bool isInside);
    void tapped(const NSIndexPath& path);

    Weak<UITableViewDataSource> dataSource_;
    Weak<UITableViewDelegate> delegate_;
    Style style_;
    double rowHeight_ = 44;
    double estimatedRowHeight_ = 0;
    double sectionHeaderHeight_ = automaticDimension;
    double sectionFooterHeight_ = automaticDimension;
    Ref<UIView> tableHeader;
    Ref<UIView> tableFooter;
    Ref<UIView> background;
    SeparatorStyle separatorStyle_ = SeparatorSingleLine;
    QColor separatorColor_;
    UIEdgeInsets separatorInset_;
    NSIndexPaths selection;
    bool editing = false;

    TableRows rows;
    bool isLoaded = false;
    double loadedWidth = 0;
    std::map<NSIndexPath, Ref<UITableViewCell>> cells;
    QHash<NSIndexPath, Ref<UITableViewCell>> measuredCells; // made to be measured, not in sight yet
    std::map<NSIndexPath, Ref<UIView>> sectionViews; // by their places in the rows; null where there is none
    QList<Ref<UIView>> retired; // still in the tree: the next row may take them as they stand
    ReusePool pool;
    QHash<QString, Ref<UITableViewCell>> templates;
    bool isLayingOut = false;
    QPointer<UITableViewCell> pressed;
    NSIndexPath scrollGoal;

    int openUpdates = 0;
    ListChanges pending;
    RowAnimation pendingAnimation = Automatic;
    Completion pendingCompletion;
    Arrivals* arrivals = nullptr;
};
