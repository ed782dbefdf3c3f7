#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCellProtocol.h"

#include <map>

// Shows lists of rows in a table, whose data source and delegate it is; the page keeps it. Each list that the
// source sends is appended, or replaces all rows: after reset(), or always with showsWholeLists. Taps on rows
// and all that the cells tell go to one command (see CellEvent).
class ZQ50TableViewProxy : public Actor, public UITableViewDataSource, public UITableViewDelegate {
    Q_OBJECT
    OBSERVED(bool, isFinishedRefreshData, setIsFinishedRefreshData) // set after each list is in the table
public:
    using Row = Ref<ZQ50TableViewCellViewModel>;
    using Source = Signal<CellViewModels>;

    ZQ50TableViewProxy(UITableView* tableView, const Source& sourceSignal, double estimatedHeight,
                       const Ref<Command>& cellSelectedCommand);
    ~ZQ50TableViewProxy() override;

    const QPointer<UITableView> tableView;
    CellViewModels cellViewModels; // who changes them directly reloads the table
    double estimatedHeight;
    Ref<Command> cellSelectedCommand;
    Ref<Command> cellWillDisplayCommand;
    Weak<UIScrollViewDelegate> delegate; // hears of scrolling, of the ends of a drag and of coming to rest

    void reset() { needResetData = true; }
    bool showsWholeLists = false;
    virtual Row viewModelAtIndexPath(const NSIndexPath& path) const; // null when there is none
    void registerNibForTableView(const CellViewModels& rows);

    // Other rows. Without an index path nothing happens; a row that isn't there is an error in the log.
    void insertViewModel(const Row& row, const NSIndexPath& path);
    // The cell follows after the delay in seconds; below 0 it stays as it is.
    void replaceViewModel(const Row& row, const NSIndexPath& path, double delayReloadCell = 0);
    void replaceViewModelsInRange(NSRange range, const CellViewModels& rows,
                                  UITableView::RowAnimation animation = UITableView::Automatic);
    void moveViewModel(const Row& row, const NSIndexPath& to);
    void deleteViewModelAtIndexPath(const NSIndexPath& path);

    // The same row, measured and shown again.
    void reloadCellAtIndexPath(const NSIndexPath& path);
    void reloadCellAtIndexPath(const NSIndexPath& path, const QVariant& model);
    void updateViewModel(const QVariant& model, const NSIndexPath& path) {
        reloadCellAtIndexPath(path, model);
    }
    // In the height that it has: in a cell made ready anew, or in the one that shows it.
    void updateViewModelAtIndexPath(const NSIndexPath& path);
    void updateCellAtIndexPath(const NSIndexPath& path);
    void updateViewModelAtIndexPathWithoutReloadCell(const NSIndexPath& path) { updateCellAtIndexPath(path); }

    // The table's calls, each as the tuple of its arguments.
    enum Selector {
        DidSelectRow,
        WillDisplayCell,
        DidScroll,
        WillBeginDragging,
        DidEndDragging,
        DidEndDecelerating
    };
    Signal<Tuple> signalForSelector(Selector selector);

    int numberOfRowsInSection(UITableView*, int section) override;
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath&) override;
    double heightForRow(UITableView*, const NSIndexPath&) override;
    double estimatedHeightForRow(UITableView*, const NSIndexPath&) override;
    bool shouldHighlightRow(UITableView*, const NSIndexPath&) override;
    void didSelectRow(UITableView*, const NSIndexPath&) override;
    void willDisplayCell(UITableView*, UITableViewCell*, const NSIndexPath&) override;
    void scrollViewDidScroll(UIScrollView*) override;
    void scrollViewWillBeginDragging(UIScrollView*) override;
    void scrollViewDidEndDragging(UIScrollView*, bool willDecelerate) override;
    void scrollViewDidEndDecelerating(UIScrollView*) override;

protected:
    // A source may send at once, so a subclass gives its base none and follows it when it is whole itself.
    void follow(const Source& sourceSignal);
    virtual void resetData();
    virtual void calculateSections() {}
    virtual bool allowsRowEdits() const { return true; }

private:
    void deliver(const CellViewModels& rows);
    double measure(UITableView& table, const ZQ50TableViewCellViewModel& row) const;
    bool canEdit(const NSIndexPath& path, qsizetype places) const;
    template <typename... Arguments>
    void announce(Selector selector, const Arguments&... arguments) {
        if (const auto found = subjects.find(selector); found != subjects.end())
            found->second.send(Tuple::of(arguments...));
    }

    bool needResetData = false;
    QSet<std::pair<QString, QString>> registeredNibs; // with their identifiers
    std::map<Selector, Subject<Tuple>> subjects;
};
