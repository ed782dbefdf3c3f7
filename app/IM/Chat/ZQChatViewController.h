/*
 * Declares the chat page, which is data source and delegate of its own table and also answers for
 * the avatars in the cells. It keeps no messages itself: the ChatBusiness holds them, and they are
 * read through messagesArray. The menu exists only while it is open.
 */
#pragma once

#include "app/IM/Chat/Cells/ZQChatCell.h"
#include "app/IM/Chat/ChatBusiness.h"
#include "app/IM/Chat/ChatInputBar.h"
#include "app/IM/Chat/ZQChatMoreView.h"
#include "app/ZQFramework/Controller/ZQViewController.h"

// xib://ZQChatViewController: the chat with one partner, who is given as "imAccount", "nickName", "custImg",
// "custId" and "channelOwner".
class ZQChatViewController : public ZQViewController,
                             public UITableViewDataSource,
                             public UITableViewDelegate,
                             public ZQChatAvatarActionDelegate {
    Q_OBJECT
    FIELD(Ref<UITableView>, tableView)
    FIELD(Ref<ChatInputBar>, inputBar)
public:
    // Must not be called before buildData, which makes the chat.
    const ChatStore::ChatRows& messagesArray() const { return chat->messagesArray(); }

    void buildData() override;
    void buildUI() override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;
    void viewDidLayoutSubviews() override;

    int numberOfRowsInSection(UITableView*, int section) override;
    double heightForRow(UITableView*, const NSIndexPath& path) override;
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;
    void openOtherCenter(const ZQChatTextModel& row) override;

    Q_SLOT void giveBooks();
    Q_SLOT void closeInputAndMenu();

private:
    void buildList();
    void loadHistoryPage();
    // The places are indexes in the list that already contains the new rows.
    void showAddedRows(const QList<int>& places);
    void showChangedRow(int index);
    void scrollToLastRow(bool animated);
    QString timeBefore(int index) const;

    void handleCellEvent(const CellEvent& event);
    void openBubble(const ZQChatTextModel& row);

    void toggleMenu();
    void closeMenu();
    void goOnWriting();
    void showWayOut(); // of the faces
    void clearHistory();
    void report();

    Ref<ChatBusiness> chat;
    // Carries the taps in the cells to handleCellEvent.
    Ref<Command> cellSelectedCommand;
    Ref<ZQChatMoreView> menu;
    // True from the first layout that gives the table a height; until then added rows are shown by
    // a full reload.
    bool isLaidOut = false;
};
