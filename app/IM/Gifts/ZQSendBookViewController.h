/*
 * A one-section grid for choosing books, whose selection survives a trip to the confirming page
 * and back because it lives in this object. Both fromIM and receiver are merely carried along to
 * that page.
 */
#pragma once

#include "app/IM/Gifts/GiftGridViewController.h"
#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Services/Messages/Store/ZQChatTextModel.h"
#include "app/ZQFramework/Route/Scheme.h"

#include <optional>

// sb://SendBook/ZQSendBookViewController: the user picks bought books to give away.
class ZQSendBookViewController : public GiftGridViewController, public Routable {
    Q_OBJECT
    FIELD(bool, fromIM) // the gift goes into a chat
    FIELD(Ref<UIButton>, confirmBtn)
public:
    Schemes schemes() const override { return {{"fromIM", {Scheme::Optional, "NSNumber"}}}; }
    std::optional<ChatPartner> receiver; // whose chat that is

    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;

    Q_SLOT void confirmBtnClicked();

    int numberOfItemsInSection(UICollectionView*, int) override { return int(books.size()); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;

private:
    void updateTitle();

    ZQCloudBooks books;
    // A set, since each redrawn cell asks whether its book is in it. The order of picking is lost.
    QSet<QString> selectedIds;
};
