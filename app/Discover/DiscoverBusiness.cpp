/*
 * Fills the discover tab with its fixed rows and asks how much is unread in its two columns. The
 * rows become the model of the business, while the counts come later through requestModel, so the
 * rows don't wait for an answer. The read times kept in ZQ50AppSettings go out with the request
 * and are checked again when it ends.
 */
#include "app/Discover/DiscoverBusiness.h"

#include "app/Common/ZQ50AppSettings.h"
#include "app/Links/Columns.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "platform/core/Log.h"

#include <QDateTime>

void DiscoverBusiness::loadDefaultData() {
    const auto entry = [](const QString& title, const QString& icon, bool endsGroup) {
        const auto item = make<DiscoverListItemModel>();
        item->itemText = title;
        item->imageUrl = icon;
        const auto row = ZQ50TableViewCellViewModel::modelWithReuseIdentifier("DiscoverListItemCell", item);
        row->sep_visible = endsGroup;
        return row;
    };
    const auto space = [] { return ZQ50TableViewCellViewModel::modelWithNib("SpaceCell", {}, 15); };
    // The positions must agree with DiscoverBusiness::Row. The spaces count as rows, at 3 and 6,
    // which is why DailyArticles is 4 and Nearby is 7. A row added or moved here needs the same
    // change there.
    setModel(QVariant::fromValue(CellViewModels{
        entry("频道", "faxian_pd.png", false), entry("书吧", "faxian_guangchang.png", false),
        entry("书友圈", "faxian_shuyouquan.png", true), space(),
        entry(columnName(TargetSource::DailyArticle), "faxian_meiriyiwen.png", false),
        entry(columnName(TargetSource::EarlyChapters), "faxian_reading.png", true), space(),
        entry("附近的人", "faxian_fujinren.png", false), entry("摇一摇", "faxian_yaoyiyao.png", true)}));
}

AsyncTask<Ref<DiscoverListRequest>> DiscoverBusiness::getNoReadCount() {
    // Who never read a column has seen all that is in it until now.
    ZQ50AppSettings& settings = ZQ50AppSettings::settings();
    const QString now = QString::number(QDateTime::currentMSecsSinceEpoch());
    if (settings.qxdTime.isEmpty() || settings.fpTime.isEmpty()) {
        if (settings.qxdTime.isEmpty()) settings.qxdTime = now;
        if (settings.fpTime.isEmpty()) settings.fpTime = now;
        settings.save();
    }
    const auto readTimes = [] {
        return std::pair(ZQ50AppSettings::settings().qxdTime, ZQ50AppSettings::settings().fpTime);
    };
    const auto task = ZQ50API::getDiscoveryHomePageInfo(settings.qxdTime, settings.fpTime);
    // The times are copied here, as they were sent, and compared with the settings when the answer
    // comes. Without an answer the previous requestModel stays.
    task.continueWith(this, [=, this, asked = readTimes()](const AsyncTask<Ref<DiscoverListRequest>>& task) {
        const Ref<DiscoverListRequest> answer = task.result();
        if (task.error()) LogInfo("%1", task.takeError());
        if (answer && readTimes() == asked) setRequestModel(answer); // else a column was opened meanwhile
    });
    return task;
}

#include "moc_DiscoverBusiness.cpp"
