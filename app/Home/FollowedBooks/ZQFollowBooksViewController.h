/*
 * Serves two lists with one class: listsUnfollowed decides which list books() gives, which request
 * the button sends and what its title says. The page is the grid's own data source and delegate,
 * and two signals let a page around it keep up.
 */
#pragma once

#include "app/Services/Following/ZQFollowBooksBusiness.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIBarButtonItem.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UICollectionView.h"

// xib://ZQFollowBooksViewController: the followed serials, of which the user chooses those to give up; or the
// others on the shelf, to follow them.
class ZQFollowBooksViewController : public ZQViewController,
                                    public UICollectionViewDataSource,
                                    public UICollectionViewDelegate {
    Q_OBJECT
    FIELD(bool, listsUnfollowed)
    FIELD(Ref<UICollectionView>, collectionView)
    FIELD(Ref<UIButton>, actionButton)
public:
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant&) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    UIView* navigationBarBackground() override;

    // Count and cells both come from books(), so the grid has to be reloaded when that list
    // changes, as select does.
    int numberOfItemsInSection(UICollectionView*, int) override { return int(books().size()); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;

    Q_SLOT void actionButtonClicked();
    // Sent at the end of each select, even if the button is the same as before.
    Q_SIGNAL void barItemChanged();
    // Sent after a request has succeeded, not when a book is merely tapped.
    Q_SIGNAL void followingChanged();

private:
    using Books = QList<Ref<ZQFollowBooksMaxChapter>>;

    // The rows of index paths count within this list, not within selectedBooks, whose order
    // differs.
    const Books& books() const {
        return listsUnfollowed ? followBooksBusiness->unfollowedBooks()
                               : followBooksBusiness->followedBooks();
    }
    void selectAllItems();
    void select(const Books& chosen);

    // Each page has a business of its own, so a change made in one does not show in the other
    // until that one loads again.
    const Ref<ZQFollowBooksBusiness> followBooksBusiness = make<ZQFollowBooksBusiness>();
    const Ref<UIBarButtonItem> selectAllIem = make<UIBarButtonItem>();
    Books selectedBooks; // in the order of their choosing
};
