#include "app/IM/Chat/Cells/ZQChatShareTableViewCell.h"

#include "app/ZQ50UI/Widgets/PictureViewer.h"
#include "app/ZQFramework/Category/NSString/DictionaryValue.h"
#include "app/ZQFramework/Route/ContentKind.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQChatShareTableViewCell)

double ZQChatShareTableViewCell::cellHeightForModel(const ZQChatTextModel& row, const QString& preModelTime) {
    if (row.content.isNull()) return 0;
    const QVariant content = dictionaryValue(row.content);
    if (content.typeId() != QMetaType::QVariantMap) return 150;
    const double title = sizeOfText(content.toMap().value("title").toString(), contentWidth()).height();
    return std::max(title, 30.0) + 101 + (showsTime(row, preModelTime) ? timeLineHeight : 0);
}

void ZQChatShareTableViewCell::tapPicture() {
    const QVariantMap content = row()->contentFields();
    const QString address = content["imageUrl"].toString();
    const bool isFromBook = ContentKind(content["shareType"].toULongLong()) == ContentKind::PictureInBook;
    if (!isFromBook || address.isEmpty()) return tapBubble();
    PictureViewer::showPictures({address}, 0, *shareImage);
}

void ZQChatShareTableViewCell::show(const ZQChatTextModel& row) {
    const QVariantMap content = row.contentFields();
    showSpeaker(row, speechBubble(row.isSelf), contentWidth() + 25);
    titleLabel->setText(content["title"].toString());
    descLabel->setText(content["shareContent"].toString());
    const auto kind = ContentKind(content["shareType"].toULongLong());
    const bool isBook = kind != ContentKind::Post && kind != ContentKind::WebPage;
    shareImage->setImageWithURL(content["imageUrl"].toString(),
                                UIImage::imageNamed(isBook ? "shu" : "AppIcon60x60"));
}

#include "moc_ZQChatShareTableViewCell.cpp"
