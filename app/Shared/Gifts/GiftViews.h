#pragma once

#include "app/ZQ50API/Friends/BookGiftPacket.h"
#include "app/ZQ50API/Friends/MySendBooks.h"
#include "app/ZQ50UI/Widgets/ZQ50CoverView.h"
#include "platform/ui/UICollectionViewCell.h"
#include "platform/ui/UILabel.h"

// The headers, footers and cells of the gift pages.

inline constexpr double afterClosing = 0.3; // seconds, until a page or a pop-up has gone

class ZQSendBookConfirmViewHeaderView : public UICollectionReusableView {
    Q_OBJECT
    FIELD(Ref<UILabel>, textLabel)
public:
    void showCount(qsizetype count);
};

// Who took the books below it.
class ZQMediaPacketDetailHeader : public UICollectionReusableView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, headImgView)
    FIELD(Ref<UILabel>, userNameLabel)
    FIELD(Ref<UILabel>, timeLabel)
    FIELD(Ref<UILabel>, countLabel)
public:
    void show(const ZQMediaPacketReceivedItem& group);
};

class ZQMediaPacketDetailFooter : public UICollectionReusableView {
    Q_OBJECT
    FIELD(Ref<UILabel>, textLabel)
};

// A grey separator.
class ZQCollectionReuseView : public UICollectionReusableView {
    Q_OBJECT
public:
    ZQCollectionReuseView() { setBackgroundColor(QColor(245, 245, 245)); }
};

class ZQMySentBookCell : public UICollectionViewCell {
    Q_OBJECT
    FIELD(Ref<ZQ50CoverView>, coverView)
    FIELD(Ref<UILabel>, userNameLabel)
    FIELD(Ref<UILabel>, timeLabel)
    FIELD(Ref<UILabel>, bookNameLabel)
    FIELD(Ref<UILabel>, authorLabel)
    FIELD(Ref<UILabel>, descLabel)
public:
    void show(const ZQGiftBookItem& gift);
};
