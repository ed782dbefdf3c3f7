/*
 * Declares the shelf page of another user: a business that holds the books and tells when they
 * change, and the controller that shows them as a grid. The controller owns the business for its
 * whole life and keeps no copy of the list; item counts and cells are read from it on demand. A
 * page needs its userPubId before its view is built, since building the view starts the load.
 */
#pragma once

#include "app/Shared/Widgets/ScrollViewContainer.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/ui/UICollectionView.h"

class TheirsShelfBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(QList<Ref<ZQEBook>>, books, setBooks)
public:
    // Ends with the empty error when the answer has no books.
    AsyncTask<> loadDatas(const QString& userPubId);
    Ref<ZQEBook> recentReadBook() const; // null when none was read

private:
    void parserData(const QVariantMap& data);
};

// sb://UserCenter/TheirsShelfViewController: the books of somebody else. A tap offers to take one.
class TheirsShelfViewController : public ZQViewController,
                                  public UICollectionViewDataSource,
                                  public UICollectionViewDelegate,
                                  public ZQScrollViewContainerProtocol,
                                  public Routable {
    Q_OBJECT
    FIELD(QString, userPubId)
    FIELD(Ref<UICollectionView>, collectionView)
    FIELD(Ref<UIView>, recentReadView)
    FIELD(Ref<UILabel>, recentReadLabel)
public:
    Schemes schemes() const override { return {{"userPubId", {Scheme::Required, "NSString"}}}; }
    UIScrollView* scrollView() override;

    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant&) override;
    void showPromptViewForPromptType(int code) override;
    ZQPromptMetadata promptMetadataForError(int code) override;

    // There is one section, whatever groups the books came in, so the section number is ignored.
    int numberOfItemsInSection(UICollectionView*, int) override { return int(shelf->books().size()); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;

private:
    void reloadData();

    // Made with the controller and not replaced afterwards, so the connection made in buildData
    // stays good.
    const Ref<TheirsShelfBusiness> shelf = make<TheirsShelfBusiness>();
};
