/*
 * Builds sample screens filled with invented books and settings: a sectioned list, a grouped
 * settings table, a grid and a list that is refreshing. Each table or grid is its own data source
 * and turns an index path into a running number, from which the cells derive title, colour and
 * reader count. The functions at the end create one screen each and bring it into the state to be
 * shown. Nothing is random, so a screen's content is the same on every run.
 */
#include "platform/ui/Look.h"
#include "platform/ui/UICollectionView.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UISwitch.h"
#include "platform/ui/UITableView.h"
#include "platform/ui/components/LoadMoreFooter.h"
#include "platform/ui/components/RefreshHeader.h"
#include "tests/ui/Gallery.h"

#include <iterator>

namespace {
constexpr struct {
    const char *title, *author, *color;
} books[] = {
    {"漫长的旅程", "林远山", "#3a7bd5"},       {"北方的冬天", "周一鸣", "#c0563b"},
    {"海边的灯塔与守夜人", "陈默", "#2f8f6b"}, {"Letters from a Small Town", "E. Ward", "#7a5aa8"},
    {"一个人的厨房", "苏小禾", "#d09a2c"},     {"星图", "何岸", "#34495e"},
};

// Wraps around, so any running number from 0 up finds a book: with six books, number 13 gives the
// second.
const auto& bookAt(int number) { return books[number % std::size(books)]; }

// Leaves its own size open. The row gives it 54 × 72 by constraints, the grid 84 × 118 by frame.
Ref<UIView> cover(int number) {
    auto view = make<UIView>();
    view->setBackgroundColor(QColor(bookAt(number).color));
    view->setCornerRadius(3);
    auto title = make<UILabel>();
    title->setText(bookAt(number).title);
    title->setFont(UIFont::boldSystemFontOfSize(11));
    title->setTextColor(Qt::white);
    title->setNumberOfLines(3);
    title->setTextAlignment(NSTextAlignment::Center);
    // The title has to be inside the cover before its edges are pinned, as constraints need a
    // common parent view.
    view->addSubview(title);
    title->setTranslatesAutoresizingMaskIntoConstraints(false);
    view->pinEdges(title.get(), makeInsets(-8, -5, -8, -5));
    return view;
}

Ref<UILabel> label(double size, const QColor& color) {
    auto label = make<UILabel>();
    label->setFont(UIFont::systemFontOfSize(size));
    label->setTextColor(color);
    return label;
}

class BookRow : public UITableViewCell {
public:
    void show(int number) {
        // Cells are reused, so what the last book left must go first or the views would pile up.
        contentView()->removeAllSubviews();
        auto picture = cover(number);
        auto title = label(Look::headingSize, Look::text()),
             author = label(Look::detailSize, Look::tertiary()),
             price = label(Look::bodySize, Look::accent());
        title->setText(bookAt(number).title);
        // Gives each row its own count: number 3 has 1200 + 3 × 37 = 1311 readers.
        author->setText(QString("%1 著 · %2 人在读").arg(bookAt(number).author).arg(1200 + number * 37));
        price->setText("¥ 12.80");
        UIView* content = contentView();
        // The views must be in the content view and free of autoresizing constraints before the
        // anchors below are activated.
        for (const Ref<UIView>& view : QList<Ref<UIView>>{picture, title, author, price}) {
            content->addSubview(view);
            view->setTranslatesAutoresizingMaskIntoConstraints(false);
        }
        // The content's bottom hangs on the cover, so a row is 12 + 72 + 12 = 96 points high
        // whatever the title says. The title is held on both sides; author and price only on the
        // left.
        NSLayoutConstraint::activate({
            picture->leftAnchor() == content->leftAnchor() + Look::margin,
            picture->topAnchor() == content->topAnchor() + 12,
            picture->widthAnchor() == 54,
            picture->heightAnchor() == 72,
            content->bottomAnchor() == picture->bottomAnchor() + 12,
            title->leftAnchor() == picture->rightAnchor() + 12,
            title->rightAnchor() == content->rightAnchor() - Look::margin,
            title->topAnchor() == picture->topAnchor() + 2,
            author->leftAnchor() == title->leftAnchor(),
            author->topAnchor() == title->bottomAnchor() + 6,
            price->leftAnchor() == title->leftAnchor(),
            price->bottomAnchor() == picture->bottomAnchor(),
        });
    }
};

class BookList : public UITableView, public UITableViewDataSource {
public:
    explicit BookList(int sections) : UITableView(UIScreen::mainScreen().bounds()), sections(sections) {
        setRowHeight(automaticDimension);
        // Only a first guess, used until a row has been measured by its constraints.
        setEstimatedRowHeight(90);
        // Lines the separator up with the titles: 54 for the cover and 12 for the gap leave 15 for
        // the margin. It has to follow if one of these changes.
        setSeparatorInset(makeInsets(0, 81, 0, 0));
        registerClass<BookRow>("book");
        // The number of sections is already set here, so the table may ask for it from now on.
        setDataSource(this);
    }
    int numberOfSectionsInTableView(UITableView*) override { return sections; }
    int numberOfRowsInSection(UITableView*, int) override { return 5; }
    QString titleForHeaderInSection(UITableView*, int section) override {
        // Five titles are the limit: a list with more sections would index past the end.
        return QStringList{"今天", "昨天", "本周", "上周", "更早"}[section];
    }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override {
        const Ref<UITableViewCell> cell = dequeueReusableCell("book");
        // The cast holds because the identifier book is registered with BookRow. The factor 5 is
        // the number of rows per section, so section 2, row 3 becomes number 13.
        static_cast<BookRow*>(cell.get())->show(path.section * 5 + path.row);
        return cell;
    }

private:
    int sections;
};

class Settings : public UITableView, public UITableViewDataSource {
public:
    // The defaults describe the common row, with a value on the right and an arrow, so such
    // entries need only two texts.
    struct Row {
        QString title, detail;
        UITableViewCell::Style style = UITableViewCell::Value1;
        UITableViewCell::AccessoryType accessory = UITableViewCell::DisclosureIndicator;
    };

    Settings() : UITableView(UIScreen::mainScreen().bounds(), Grouped) {
        setRowHeight(automaticDimension);
        setDataSource(this);
    }
    int numberOfSectionsInTableView(UITableView*) override { return sections.size(); }
    int numberOfRowsInSection(UITableView*, int section) override { return sections[section].size(); }
    QString titleForHeaderInSection(UITableView*, int section) override { return titles[section]; }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override {
        const Row& row = sections[path.section][path.row];
        // Makes a new cell for every request instead of reusing one, since the style is fixed at
        // creation and differs between rows.
        auto cell = make<UITableViewCell>(row.style);
        cell->textLabel()->setText(row.title);
        if (!row.detail.isEmpty()) cell->detailTextLabel()->setText(row.detail);
        // A row with neither detail nor accessory is a switch, on in the first row of its section
        // and off in the others. The version row has no accessory either, but its detail keeps it
        // plain.
        if (row.detail.isEmpty() && row.accessory == UITableViewCell::AccessoryNone) {
            auto toggle = make<UISwitch>();
            toggle->setOn(path.row == 0);
            cell->setAccessoryView(toggle);
        }
        cell->setAccessoryType(row.accessory);
        return cell;
    }

private:
    // Must have one title for each section below, in the same order; the first section has an
    // empty one.
    const QStringList titles{"", "阅读", "字体", "关于"};
    const QList<QList<Row>> sections{
        {{"账号与安全", "林远山"}, {"我的书友", "128"}, {"消息通知", "已开启"}},
        {{"自动购买下一章", "", UITableViewCell::Default, UITableViewCell::AccessoryNone},
         {"音量键翻页", "", UITableViewCell::Default, UITableViewCell::AccessoryNone}},
        {{"思源宋体", "适合长时间阅读", UITableViewCell::Subtitle, UITableViewCell::Checkmark},
         {"思源黑体", "适合小屏幕", UITableViewCell::Subtitle, UITableViewCell::AccessoryNone}},
        {{"清除缓存", "36.2 MB"},
         {"版本", "6.2.0", UITableViewCell::Value1, UITableViewCell::AccessoryNone}}};
};

class BookItem : public UICollectionViewCell {
public:
    void show(int number) {
        contentView()->removeAllSubviews();
        auto picture = cover(number);
        picture->setFrame({0, 0, 84, 118});
        auto title = label(Look::detailSize, Look::text());
        title->setText(bookAt(number).title);
        title->setNumberOfLines(2);
        // The title starts 6 below the cover of 118 and ends at 158, within the item height of
        // 165.
        title->setFrame({0, 124, 84, 34});
        contentView()->addSubview(picture);
        contentView()->addSubview(title);
    }
};

class Bookshelf : public UICollectionView, public UICollectionViewDataSource {
public:
    Bookshelf() : UICollectionView(UIScreen::mainScreen().bounds(), make<UICollectionViewFlowLayout>()) {
        setBackgroundColor(Look::surface());
        // The cast relies on the flow layout handed to the base class just above.
        auto* flow = static_cast<UICollectionViewFlowLayout*>(collectionViewLayout());
        flow->setItemSize({84, 165});
        flow->setSectionInset(makeInsets(20, 15, 20, 15));
        registerClass<BookItem>("book");
        setDataSource(this);
    }
    // More items than books, so the six covers repeat through the grid.
    int numberOfItemsInSection(UICollectionView*, int) override { return 50; }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override {
        const Ref<UICollectionViewCell> cell = dequeueReusableCell("book");
        static_cast<BookItem*>(cell.get())->show(path.item());
        return cell;
    }
};
}

Ref<UIView> listGallery() {
    auto list = make<BookList>(5);
    // Rows get their heights here, so that the list has content to scroll before the offset is
    // set.
    list->layoutIfNeeded();
    list->setContentOffset({0, 160});
    list->flashScrollIndicators();
    return list;
}

Ref<UIView> settingsGallery() {
    auto settings = make<Settings>();
    settings->layoutIfNeeded();
    // Selects the second row of the first section without animation, so the highlight is there at
    // once.
    settings->selectRow({0, 1}, false);
    return settings;
}

Ref<UIView> gridGallery() { return make<Bookshelf>(); }

// New books are being fetched above, more below.
Ref<UIView> refreshGallery() {
    // One section has five rows of 96, or 480 points, which on a screen 667 high leaves the space
    // below them in view.
    auto list = make<BookList>(1);
    list->layoutIfNeeded();
    auto header = make<RefreshHeader>(nullptr);
    auto footer = make<LoadMoreFooter>(nullptr);
    list->addSubview(header);
    list->addSubview(footer);
    // Both are started only after they have been added to the list, so each already has its scroll
    // view.
    header->beginRefreshing();
    footer->beginRefreshing();
    return list;
}
