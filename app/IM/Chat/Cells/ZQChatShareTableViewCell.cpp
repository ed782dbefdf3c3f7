/*
 * Shows something shared into the chat as a title, a picture and a text, and measures the same
 * parts for the list. The kind of content decides how much of the text is shown, what a tap on the
 * picture does and which placeholder stands in. The height and show both rely on isReadHere and
 * contentWidth, so a change to one of these moves both.
 */
#include "app/IM/Chat/Cells/ZQChatShareTableViewCell.h"

#include "app/ZQ50UI/Widgets/PictureViewer.h"
#include "app/ZQFramework/Category/NSString/DictionaryValue.h"
#include "app/ZQFramework/Category/NSString/Util.h"
#include "app/ZQFramework/Route/ContentKind.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQChatShareTableViewCell)

namespace {
constexpr double pictureHeight = 62, besidePicture = 58;

ContentKind kindOf(const QVariantMap& content) { return ContentKind(content["shareType"].toULongLong()); }

// No page that it leads to has the whole text.
bool isReadHere(const QVariantMap& content) {
    // These two are therefore shown at full length, and their height must be measured; for other
    // kinds the text gets three lines beside the picture.
    return kindOf(content) == ContentKind::Passage || kindOf(content) == ContentKind::Note;
}
}

double ZQChatShareTableViewCell::cellHeightForModel(const ZQChatTextModel& row, const QString& preModelTime) {
    if (row.content.isNull()) return 0;
    const QVariant content = dictionaryValue(row.content);
    // Content that can't be read as a dictionary has no fields to measure and gets a fixed height.
    if (content.typeId() != QMetaType::QVariantMap) return 150;
    const QVariantMap fields = content.toMap();
    const double title = sizeOfText(fields["title"].toString(), contentWidth()).height();
    const double text = isReadHere(fields)
                            ? heightWithFont(fields["shareContent"].toString(), UIFont::systemFontOfSize(12),
                                             contentWidth() - besidePicture)
                            : 0;
    // A title of 20 and a short text give 30 + 62 + 39 = 131, and 166 with the time line. The
    // lower bounds keep room for the picture and for a title of one line.
    return std::max(title, 30.0) + std::max(text, pictureHeight) + 39 +
           (showsTime(row, preModelTime) ? timeLineHeight : 0);
}

void ZQChatShareTableViewCell::tapPicture() {
    const QVariantMap content = row()->contentFields();
    const QString address = content["imageUrl"].toString();
    // Only a picture from a book with an address opens in the viewer; any other tap counts as one
    // on the bubble.
    if (kindOf(content) != ContentKind::PictureInBook || address.isEmpty()) return tapBubble();
    PictureViewer::showPictures({address}, 0, *shareImage);
}

void ZQChatShareTableViewCell::show(const ZQChatTextModel& row) {
    const QVariantMap content = row.contentFields();
    showSpeaker(row, speechBubble(row.isSelf), contentWidth() + 25);
    titleLabel->setText(content["title"].toString());
    descLabel->setText(content["shareContent"].toString());
    // 0 means as many lines as the text needs.
    descLabel->setNumberOfLines(isReadHere(content) ? 0 : 3);
    const bool isBook = kindOf(content) != ContentKind::Post && kindOf(content) != ContentKind::WebPage;
    shareImage->setImageWithURL(content["imageUrl"].toString(),
                                UIImage::imageNamed(isBook ? "shu" : "AppIcon60x60"));
}

#include "moc_ZQChatShareTableViewCell.cpp"
