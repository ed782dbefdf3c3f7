/*
 * Makes marks, translates them to and from the cloud's dictionaries, and keeps their rows in the
 * database. A row is found by place(), which takes in both the owner's marks and nobody's. The
 * saving methods all run through change, which in one transaction settles the owner, claims
 * nobody's row, moves the times on with noteChange and only then writes. Whether the cloud has yet
 * to hear of a mark follows from modifyTime and cloudModifyTime, and statusForSync tells what kind
 * of change it is.
 */
#include "app/Services/OpenBooks/Marks/ZQBookMark.h"

#include "app/Common/Owner.h"
#include "app/Common/ZQGlobal.h"
#include "app/Services/OpenBooks/Kernel/ZQKernel.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "platform/core/DateFormat.h"
#include "platform/core/Now.h"

RECORD(ZQBookMark, .table = "BookMarks",
       .key = {"bookId", "chapterIndex", "elementStartIndex", "elementEndIndex", "userId"},
       .realNumbers = true, .database = ZQDatabaseManager::getUsingDBHelper)
RECORD(ZQReadNote, .database = ZQDatabaseManager::getUsingDBHelper, .like = &ZQBookMark::staticMetaObject)

namespace {
const QString colorKey = "kNoteColor";
const QString firstRevision = "19991101.1";
constexpr double justNow = 1800; // seconds
constexpr double partsOfPicture = 1'000'000;

QColor colorAt(qint64 index) {
    // An index outside the list gets the first colour.
    return ZQBookMark::noteColors().value(index, ZQBookMark::noteColors().first());
}

QString labelOfTime(double time, const QDateTime& now) {
    // Without its sign, so that a time slightly ahead of this clock is also recent.
    const double age = std::abs(now.toMSecsSinceEpoch() / 1000.0 - time);
    if (age < justNow) return "刚刚";
    // Compared with the seconds since midnight. At 10:00 these are 36000: a mark from 9:00 is 3600
    // old and of today, one from 23:00 is 39600 old and shows its date. Shortly after midnight the
    // check above still catches marks of the evening before.
    if (age < now.date().startOfDay().secsTo(now)) return "今天";
    return DateFormat::text(QDateTime::fromSecsSinceEpoch(qint64(time)), "yyyy-MM-dd HH:mm");
}
}

Ref<ZQBookMark> ZQBookMark::curReadBookmarkWithBookID(const QString& bookId, qint64 chapterIndex,
                                                      qint64 elementStartIndex) {
    const auto position = make<ZQBookMark>();
    position->bookId = bookId;
    position->type = ReadingPosition;
    position->chapterIndex = chapterIndex;
    position->elementStartIndex = elementStartIndex;
    position->elementEndIndex = -1;
    return position;
}

Ref<ZQBookMark> ZQBookMark::bookMarkWithCloudDictionary(const QVariantMap& dictionary) {
    if (dictionary.isEmpty()) return nullptr;
    const auto mark = make<ZQBookMark>();
    mark->bookId = dictionary["productId"].toString();
    mark->chapterIndex = dictionary["chaptersIndex"].toLongLong();
    mark->statusForSync = dictionary["status"].toLongLong();
    mark->addTime = mark->modifyTime = dictionary["clientOperateTime"].toDouble();
    // At least modifyTime, so that a mark from the cloud starts in step, even when the dictionary
    // has no modifyTime and that reads as 0.
    mark->cloudModifyTime = std::max(dictionary["modifyTime"].toDouble(), mark->modifyTime);
    mark->bookmodversion = dictionary["bookmodversion"].toString();
    mark->setNoteColorIndex(dictionary["drawLineColor"].toLongLong());
    // The key alone tells a bookmark from a note, even if its text is empty.
    if (dictionary.contains("markInfo")) {
        mark->type = Bookmark;
        mark->text = dictionary["markInfo"].toString();
        mark->elementStartIndex = dictionary["characterIndex"].toLongLong();
        // Earlier versions know nothing of places in pictures.
        const qint64 end = dictionary.value("characterEndIndex", bookmarkEnd).toLongLong();
        // Undoes setPlaceInPicture: an end of -250002 is 250000 below bookmarkEnd, which is a
        // share of 0.25. Without an end the share is 0.
        mark->setPlaceInPicture(double(bookmarkEnd - end) / partsOfPicture);
        return mark;
    }
    mark->elementStartIndex = dictionary["characterStartIndex"].toLongLong();
    mark->elementEndIndex = dictionary["characterEndIndex"].toLongLong();
    mark->text = dictionary["callOutInfo"].toString();
    const QString note = dictionary["noteInfo"].toString();
    mark->type = note.isEmpty() ? Underline : Note;
    mark->noteText = note.isEmpty() ? "" : note;
    return mark;
}

QVariantMap ZQBookMark::toCloudDictionary() const {
    QVariantMap dictionary{{"productId", bookId},
                           {"chaptersIndex", chapterIndex},
                           {"drawLineColor", noteColorIndex},
                           {"status", statusForSync},
                           {"clientOperateTime", modifyTime},
                           {"bookmodversion", bookmodversion.isEmpty() ? firstRevision : bookmodversion}};
    // Holds for Modified and Deleted; a New mark goes without it.
    if (statusForSync >= Modified) dictionary["modifyTime"] = modifyTime;
    if (type == Bookmark) {
        dictionary["characterIndex"] = elementStartIndex;
        // The key must be there even without text, since bookMarkWithCloudDictionary knows a
        // bookmark by it.
        dictionary["markInfo"] = text.isNull() ? "" : text;
        // Left out for a bookmark of the whole place, which reading fills in again as bookmarkEnd.
        if (elementEndIndex < bookmarkEnd) dictionary["characterEndIndex"] = elementEndIndex;
        return dictionary;
    }
    dictionary["characterStartIndex"] = elementStartIndex;
    dictionary["characterEndIndex"] = elementEndIndex;
    dictionary["callOutInfo"] = textOrEmpty(text);
    dictionary["noteInfo"] = textOrEmpty(noteText);
    return dictionary;
}

void ZQBookMark::setPlaceInPicture(double share) {
    shareAbove = std::clamp(share, 0.0, 1.0);
    // A share of 0.25 gives -250002, and 0 gives bookmarkEnd itself. Shares that differ by less
    // than about a millionth may get the same end, and so the same key.
    elementEndIndex = bookmarkEnd - qRound64(shareAbove * partsOfPicture);
}

QString ZQBookMark::big5Text() const {
    if (text.isEmpty()) return {};
    // Converts only when the text has changed since the last call; the argument notes the new text
    // on the way.
    if (convertedText != text) big5 = ZQKernel::convertStringBig5(convertedText = text);
    return big5;
}

const QList<QColor>& ZQBookMark::noteColors() {
    static const QList<QColor> colors{
        {224, 65, 73}, {243, 223, 3}, {110, 232, 93}, {64, 149, 214}, {229, 96, 156}};
    return colors;
}

QColor ZQBookMark::noteColor() const { return colorAt(noteColorIndex); }

void ZQBookMark::setNoteColorIndex(qint64 index) {
    if (index >= 0 && index < noteColors().size()) noteColorIndex = index;
}

qint64 ZQBookMark::lastSelectedColorIndex() { return ZQGlobal::stored<qint64>(colorKey); }

void ZQBookMark::setLastSelectedColorIndex(qint64 index) {
    ZQGlobal::store(colorKey, index, ZQGlobal::AtOnce);
}

QColor ZQBookMark::lastSelectedColor() { return colorAt(lastSelectedColorIndex()); }

QString ZQBookMark::owner() const { return userId.isEmpty() ? Owner::current() : userId; }

Where ZQBookMark::place() const {
    // The empty userId lets nobody's row be found too; storedRow and claimPlace each narrow this
    // down in their own way.
    return Where("bookId = ? AND chapterIndex = ? AND elementStartIndex = ? AND elementEndIndex = ? "
                 "AND userId IN (?, '')",
                 bookId, chapterIndex, elementStartIndex, elementEndIndex, owner());
}

Ref<ZQBookMark> ZQBookMark::storedRow() const {
    // In descending order an empty userId comes last, so the owner's row wins over nobody's.
    return ZQDatabaseManager::getUsingDBHelper().searchSingle<ZQBookMark>(place(), "userId DESC");
}

bool ZQBookMark::claimPlace() const {
    // Without a current user there is nobody to move the mark to, and that is no failure.
    if (owner().isEmpty()) return true;
    Where nobodys = place();
    nobodys.text += " AND userId = ''";
    const auto mark = ZQDatabaseManager::getUsingDBHelper().searchSingle<ZQBookMark>(nobodys);
    return !mark || mark->moveTo(owner());
}

// What somebody has written outlasts a line under the same words, however new that is.
bool ZQBookMark::outlasts(const ZQBookMark& other) const {
    const auto weight = [](const ZQBookMark& mark) {
        // Pairs compare their first part first: a note from 100 is (true, 100) and outlasts an
        // underline from 200, (false, 200). A deleted mark counts as having no note, and between
        // equals neither outlasts the other.
        return std::pair(mark.statusForSync != Deleted && !mark.noteText.isEmpty(), mark.modifyTime);
    };
    return weight(*this) > weight(other);
}

bool ZQBookMark::moveTo(const QString& user) {
    // userId belongs to the key, so the old row has to go before it changes; otherwise it would
    // stay beside the new one.
    if (!removeRecord(*this)) return false;
    userId = user;
    // Searched after userId is set, because place() asks for the owner.
    const auto own = storedRow();
    // The mark being moved is already removed, so the user's own simply stays.
    if (own && own->outlasts(*this)) return true;
    if (own) {
        // The cloud knows this place by the user's own mark, so its time is taken over. With 500
        // there and a modifyTime of 300 here, modifyTime becomes 500.001 and the mark is out of
        // step.
        cloudModifyTime = own->cloudModifyTime;
        modifyTime = std::max(modifyTime, own->cloudModifyTime + 0.001); // yet to be sent
    }
    if (statusForSync != Deleted) statusForSync = cloudModifyTime > 0 ? Modified : New;
    return saveRecord(*this);
}

void ZQBookMark::nameChapter(const QString& name) {
    chapterName = name;
    ZQDatabaseManager::getUsingDBHelper().updateWhere<ZQBookMark>({{"chapterName", name}}, place());
}

// The row may have reached the cloud since this copy was read, and the cloud's clock may be ahead of ours.
void ZQBookMark::noteChange() {
    if (const auto row = storedRow()) {
        // A row in step has the note that the cloud has. One already out of step passes on its
        // older noteInCloud, so that several changes in a row keep the same starting point.
        noteInCloud = row->isInStep() ? textOrEmpty(row->noteText) : row->noteInCloud;
        cloudModifyTime = std::max(cloudModifyTime, row->cloudModifyTime);
        modifyTime = std::max(modifyTime, row->modifyTime);
    }
    // Always later than both known times: if the clock says 1000 and the cloud 1005, it becomes
    // 1005.001. With the clock alone the change would count as in step and not be sent.
    modifyTime = std::max({secondsSince1970(), modifyTime + 0.001, cloudModifyTime + 0.001});
}

// In one transaction: meanwhile an answer of the cloud may change the row on another thread.
bool ZQBookMark::change(const std::function<bool()>& write) {
    return ZQDatabaseManager::getUsingDBHelper().transaction([&] {
        userId = owner();
        // Before noteChange, so that nobody's row has moved to the owner and its times are taken
        // into account.
        if (!claimPlace()) return false;
        noteChange();
        return write();
    });
}

bool ZQBookMark::saveAsNew() {
    return change([this] {
        // After noteChange, so addTime is later than cloudModifyTime; CloudMarks tells by this
        // that a mark was made anew in place of an older one.
        addTime = modifyTime;
        // In place of a deleted mark that the cloud knows, noteChange has brought its
        // cloudModifyTime along, and the new mark goes out as Modified.
        statusForSync = cloudModifyTime > 0 ? Modified : New;
        return saveRecord(*this);
    });
}

bool ZQBookMark::saveAsModified() {
    return change([this] {
        statusForSync = cloudModifyTime > 0 ? Modified : New;
        return saveRecord(*this);
    });
}

bool ZQBookMark::saveAsDeleted() {
    return change([this] {
        statusForSync = Deleted;
        return saveRecord(*this);
    });
}

bool ZQBookMark::markAsDelete() {
    // Tested inside change, when cloudModifyTime has been brought up to the row's. A copy read
    // before the cloud answered would still have 0, and the mark would vanish here while the cloud
    // kept it.
    return change([this] { return cloudModifyTime == 0 ? removeRecord(*this) : saveAsDeleted(); });
}

QString ZQBookMark::addTimeStr(const QDateTime& now) const {
    if (timeLabel.isNull()) timeLabel = labelOfTime(addTime, now);
    return timeLabel;
}

QString ZQBookMark::description() const {
    return QStringLiteral("%1 %2 %3 %4 [%5 - %6] %7 %8")
        .arg(className(), bookId, chapterName, noteText, QString::number(elementStartIndex),
             QString::number(elementEndIndex),
             QDateTime::fromSecsSinceEpoch(qint64(addTime)).toString(Qt::ISODate),
             QString::number(statusForSync));
}

QPainterPath ZQReadNote::rectPath() const {
    if (!path.isEmpty()) return path;
    // Where rectangles overlap, the default odd-even rule would leave holes in the filled path.
    path.setFillRule(Qt::WindingFill);
    for (const QRectF& rect : rects)
        path.addRect(rect);
    return path;
}

#include "moc_ZQBookMark.cpp"
