/*
 * Declares the guide's page and the row for a chosen book. A row doesn't change the list itself:
 * it sends an event, and the page answers by writing a shorter list to the draft.
 */
#pragma once

#include "app/Services/Posting/Arrivals.h"
#include "app/Services/Posting/Draft.h"
#include "app/ZQ50API/Book/StrategySearchBookModel.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/ui/UITextField.h"
#include "platform/ui/UITextView.h"

// A book of the guide, which can be taken out again.
class StrategyChosenBookCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
public:
    enum Event { RemoveTapped };

private:
    Q_SLOT void remove() { notifyEvent(RemoveTapped); }
};

// sb://RecommendBook/CreateStrategyController: writes a guide, an article that recommends books. What is left
// unpublished is there again the next time.
class CreateStrategyController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(QString, channelID)
    FIELD(QList<Ref<StrategySearchBookModel>>, books)
    FIELD(Ref<UITextField>, titleField)
    FIELD(Ref<UITextView>, contentView)
public:
    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    void viewDidDisappear(bool animated) override;

    // Receives what the cell sends through notifyEvent. Events other than RemoveTapped are
    // ignored.
    Q_SLOT void handleStrategyChosenBookCellEvent(StrategyChosenBookCell*, const NSIndexPath& path, int event,
                                                  UIView*);

private:
    Q_SLOT void pickBook();
    Q_SLOT void publish();
    void addBook(const Ref<StrategySearchBookModel>& book);
    void showBooks();
    bool hasBook(const StrategySearchBookModel& book) const;
    // Gives the message for the first gap, or a null string when the guide can be sent; publish
    // tests for null.
    QString whatIsMissing() const;
    // Brings the books field in line with the draft, and does nothing if they already agree.
    void takeBooks();

    // Changes to the books must be written here, since takeBooks replaces the field with what the
    // draft holds.
    const Ref<Draft> draft = Draft::of(DraftKeys::guide);
};
