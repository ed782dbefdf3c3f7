#pragma once

#include "app/Shared/Books/ZQBSLoadingProgressView.h"
#include "app/Shared/Books/ZQCloudShelfBaseCell.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/components/BadgeView.h"

class ZQDownloadHandler;

// A cover with its title, 84 by 165 points; nib and reuse identifier are `identifier`. It can show how far
// its book is on the phone, and a check mark.
class ZQCloudShelfBookCell : public ZQCloudShelfBaseCell {
    Q_OBJECT
    FIELD(Ref<UIView>, coverShadowView)
    FIELD(Ref<UIImageView>, coverView)
    FIELD(Ref<UILabel>, nameLabel)
    FIELD(Ref<UILabel>, subTitleLabel)
    FIELD(Ref<UIButton>, downloadButton) // only a mark
    FIELD(Ref<UIView>, syncStateView)
    FIELD(Ref<UIImageView>, selectedIndicator)
    FIELD(Ref<UIView>, maskView)
    FIELD(Ref<UIImageView>, tagView)
    FIELD(Ref<ZQBSLoadingProgressView>, downloadProgressView)
    FIELD(QString, selectedIndicatorImgName) // in place of the usual check mark
public:
    static inline const QString identifier = "ZQCloudShelfBookCell";
    using Maker = std::function<Ref<ZQEBook>()>;
    using Opener = std::function<void(const Ref<ZQEBook>&)>;

    ZQCloudShelfBookCell();
    ~ZQCloudShelfBookCell() override;

    void showBook(const QString& title, const QString& coverAddress);
    // Shows the state of the book's row on the shelf, or that it has none. A download that the end of the
    // program broke off goes on.
    void bindEBook(const Ref<ZQEBook>& row);
    // What a tap does, by the row as it is now: it opens, resumes or pauses the book. Without a row the book
    // that is made, if any, is brought onto the phone.
    void handleTap(const Ref<ZQEBook>& row, const Maker& make, const Opener& open);

    const Ref<ZQEBook>& eBook() const { return book; }
    void setEBook(const Ref<ZQEBook>& row) { book = row; }
    ZQDownloadHandler* downloadHandler() const { return handler.get(); }
    void setDownloadHandler(const Ref<ZQDownloadHandler>& handler);
    void updateDownloadState(float progress); // as a handler tells it
    void setBadgeNum(unsigned number);
    BadgeView* badgeView();

    void setEditing(bool isEditing) override;
    void setIsSelected(bool isSelected) override;
    void prepareForReuse() override;
    bool pointInside(const QPointF& point, const UIEvent* event) const override;

private:
    void showNoDownload();

    Ref<ZQEBook> book;
    Ref<ZQDownloadHandler> handler;
    Ref<BadgeView> badge;
};
