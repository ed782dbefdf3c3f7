/*
 * Turns each page of experience records into table rows and slips in a year row wherever the year
 * changes. The year reached is kept in lastYear between pages, so pages have to be read in order.
 */
#include "app/UserCenter/Grade/ExperienceBusiness.h"

#include "app/ZQ50API/People/Profile.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

AsyncTask<> ExperienceBusiness::loadExperience(const QVariant& lastId) {
    constexpr int pageSize = 20;
    const auto read = [this, lastId](const Ref<ExperienceInfoRequest>& answer) {
        setHeaderModel(QVariant::fromValue(answer));
        // Without this a refresh would compare its first record with the year where the old list
        // ended, and could drop the topmost year row.
        if (lastId.isNull()) lastYear = 0;
        CellViewModels rows;
        QVariant last;
        for (const auto& record : answer->experienceList) {
            const int year = QDateTime::fromMSecsSinceEpoch(qint64(record->creationDate)).date().year();
            // exchange stores the new year and yields the old one. From 0, records of 2024, 2024
            // and 2023 give 2024, record, record, 2023, record; a next page that begins in 2023
            // adds no second heading.
            if (std::exchange(lastYear, year) != year) {
                const auto line = make<ExperienceInfoModel>();
                line->separateYear = year;
                rows << ZQ50TableViewCellViewModel::modelWithNib("NoneExperienceInfoCell", line);
                rows.last()->isStill = true;
            }
            rows << ZQ50TableViewCellViewModel::modelWithNib("ExperienceInfoCell", record);
            rows.last()->isStill = record->mediaPacketId.isEmpty(); // others lead to their gift
            last = record->experienceId;
        }
        // A full page of 20 means that more may follow, so a list of exactly 20 takes one more,
        // empty load to end.
        return ListPart::byCursor(rows, answer->experienceList.size() == pageSize, last);
    };
    return loadPage(lastId, ZQ50API::loadExperienceList(lastId.toULongLong(), pageSize), read);
}

#include "moc_ExperienceBusiness.cpp"
