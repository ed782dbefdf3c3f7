/*
 * Gives the share tests their sample record, the steps to the share pop-up and a way to read back
 * what was posted. Posts are read from the folder of the Sharing service, where a JSON file holds
 * the fields and a PNG of the same base name the picture.
 */
#include "tests/app/Share/Sharer.h"

#include "app/Reader/Shell/ZQReaderViewController.h"
#include "app/Shared/Sharing/Card/ZQKXShareView.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "platform/core/Files.h"
#include "platform/services/Sharing.h"
#include "platform/ui/UINavigationController.h"
#include "standin/StandIn.h"
#include "standin/users/People.h"

#include <QDir>
#include <QJsonDocument>

// Fills in what the composers of texts and links read. Tests overwrite single fields afterwards,
// which is fine because each call makes a new object.
Ref<ShareInfo> Sharer::record(ContentKind moduleType) const {
    const auto info = make<ShareInfo>();
    info->moduleType = moduleType;
    info->title = "红楼梦";
    info->summary = "满纸荒唐言，一把辛酸泪。都云作者痴，谁解其中味？";
    info->imageURL = seller.address("/covers/1900000001_ii_cover.jpg");
    info->routeInfo->saleOrProductID = "19";
    info->routeInfo->mediaID = "1900000001";
    info->routeInfo->bookType = 2;
    return info;
}

void Sharer::offer(const Ref<ShareInfo>& info) {
    SharePopupController::shareController().shareWithInfo(info, navigation()->topViewController());
    settle();
}

void Sharer::shareAPassageInTheReader() {
    signInAs(standin::People::lin);
    tap("唐诗三百首");
    top<ZQReaderViewController>();
    // Goes some pages in before the long press, which brings up the menu with 分享.
    for (int page = 0; page < 3; page++)
        tap({330, 330});
    longPress({120, 300});
    tap("分享");
}

ZQKXShareView& Sharer::showCard(const Ref<ShareInfo>& info) {
    const auto card = ZQKXShareView::cardFor(info);
    card->showIn(*put(make<UIView>(), {0, 0, 375, 667}));
    return *card;
}

QList<Sharer::Posted> Sharer::posts() {
    QList<Posted> all;
    for (const QFileInfo& file : QDir(Sharing::folder()).entryInfoList({"*.json"})) {
        const QString path = file.filePath();
        // Chopping four characters leaves the dot, so "a.json" leads to "a.png". A post without a
        // picture gets a null QImage.
        all.append({QJsonDocument::fromJson(*Files::read(path)).toVariant().toMap(),
                    QImage(path.chopped(4) + "png")});
    }
    return all;
}
