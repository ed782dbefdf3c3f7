#pragma once

#include "app/Services/Messages/Store/ZQHomeMsgDBModel.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

// What the lists of stored messages share: all rows at once, the empty prompt, a tap that opens and a swipe
// that deletes. A subclass sets its business when it is made.
class HomeMessageListController : public ZQTableContentWithProxyViewController {
    Q_OBJECT
    FIELD(double, estimatedRowHeight)
    FIELD(bool, loadsAtEachAppearance) // else only when it is built, and after a change on the page
public:
    void buildData() override;
    void viewWillAppear(bool animated) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void handleTableCellEvent(const CellEvent& event) override;

protected:
    virtual void loadMessages() = 0;
    // The defaults are for rows that are stored messages. Event 1 comes from the row's person.
    virtual void handleCellEvent(int number, const QVariant& model, const NSIndexPath& path);
    virtual void openMessage(const Ref<ZQHomeMsgDBModel>&) {}

    void reload();
    void deleteByReload(const ZQHomeMsgDBModel& message);
    void deleteInPlace(const ZQHomeMsgDBModel& message, const NSIndexPath& path);
    static void announceDeletion();

private:
    void showRowsOrPrompt();
};
