#pragma once

#include "app/ZQ50UI/Table/CellEvent.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

// What makes a cell one of a bound table, whatever it derives from: its row, its events and its own
// separator.
class ZQ50TableViewCellProtocol {
public:
    static ZQ50TableViewCellProtocol* of(UITableViewCell* cell) {
        return dynamic_cast<ZQ50TableViewCellProtocol*>(cell);
    }
    virtual ~ZQ50TableViewCellProtocol() = default;

    virtual void setModel(const QVariant& model) = 0; // just before the row is shown, and for measuring

    Ref<ZQ50TableViewCellViewModel> viewModel;
    Ref<Command> selectedCommand;
    Ref<Command> willDisplayCommand;
    double cellHeight = 0; // of all rows of this class; 0: the constraints say it
    double estimateCellHeight = 0;
    bool isTemplateLayoutCell = false; // only measures, and is never shown

    // Tells the page: notifyEvent(BuyTapped, buyButton). Without a sender it is the cell itself.
    void notifyEvent(const Tuple& event);
    void notifyEvent(int number) { notifyEvent(number, Ref(&cell)); }
    template <typename Sender, typename... Values>
    void notifyEvent(int number, const Sender& sender, const Values&... more) {
        notifyEvent(Tuple::of(Ref(&cell), number, sender, more...));
    }

    void reloadSelf(); // the row is measured and filled again

    // The line at the lower edge shows when it is visible and has a colour.
    bool sep_visible() const { return isSeparated; }
    void setSep_visible(bool visible);
    const QColor& sep_color() const { return separatorColor; }
    void setSep_color(const QColor& color);
    const QString& sep_insets() const { return separatorInsets; }
    void setSep_insets(const QString& insets); // "15" or "left,right"
    UIView* sep_view() const { return separatorLine.get(); }

protected:
    ZQ50TableViewCellProtocol(UITableViewCell& cell, UITableView::RowAnimation reloadAnimation);

private:
    void updateSeparator();

    UITableViewCell& cell;
    UITableView::RowAnimation reloadAnimation;
    bool isSeparated = false;
    QColor separatorColor;
    QString separatorInsets;
    Ref<UIView> separatorLine = make<UIView>();
    Ref<NSLayoutConstraint> separatorLeft, separatorRight;
};

// The above for layout files.
#define ZQ50_CELL_PROPERTIES                                                                                 \
    Q_PROPERTY(double cellHeight MEMBER cellHeight)                                                          \
    Q_PROPERTY(double estimateCellHeight MEMBER estimateCellHeight)                                          \
    Q_PROPERTY(bool sep_visible READ sep_visible WRITE setSep_visible)                                       \
    Q_PROPERTY(QColor sep_color READ sep_color WRITE setSep_color)                                           \
    Q_PROPERTY(QString sep_insets READ sep_insets WRITE setSep_insets)
