#pragma once

#include "app/IM/Friends/FriendSearchViewController.h"
#include "app/IM/Friends/ZQSearchFriendBusiness.h"

// Finds readers by name, or by the number of a contact.
class ZQSearchAndAddBookFriendController : public FriendSearchViewController {
    Q_OBJECT
    FIELD(Ref<UITableView>, originTableView) // readers
    FIELD(Ref<UIView>, searchBGView)         // while typing, with the next three
    FIELD(Ref<UILabel>, searchContentLabel)
    FIELD(Ref<UIView>, contactsHeader)
    FIELD(Ref<UITableView>, searchTableView) // contacts
public:
    using Readers = QList<Ref<Object>>; // RecommendBookFriendModel or DBBookFriendModel
    Readers nearbyArray;                // shown until something is searched for

    void buildUI() override;
    void searchWithText(const QString& text) override;
    Q_SLOT void startSearch();

    int numberOfRowsInSection(UITableView* table, int) override;
    Ref<UITableViewCell> cellForRow(UITableView* table, const NSIndexPath& path) override;
    void didSelectRow(UITableView* table, const NSIndexPath& path) override;

private:
    void showReaders(const Readers& readers, bool isVeiled);
    void searchServer(const QString& text);
    void statusTapped(const Ref<Object>& reader);

    const Ref<ZQSearchFriendBusiness> searchBusiness = make<ZQSearchFriendBusiness>();
    Readers searchResultArray;
    QList<ZQSearchFriendBusiness::Contact> addressBookArray;
};
