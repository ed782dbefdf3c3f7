/*
 * Times the making of a table cell from a layout file. The markup is written to a temporary
 * folder, the folder is made known to LayoutFile, and each iteration then asks UINib for the view
 * by the file's name without its ending.
 */
#include "platform/ui/UINib.h"
#include "platform/ui/UITableViewCell.h"
#include "platform/ui/layoutfiles/LayoutFile.h"

#include <QFile>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

namespace {
// A row as book lists have it.
constexpr char bookCell[] = R"(
<UITableViewCell backgroundColor="surface" width="375" height="88">
    <UIImageView id="cover" image="field_clear" left="15" top="10" width="51" height="68"/>
    <UILabel id="name" text="红楼梦" font="bold 15" left="cover.right + 12" top="cover" right="<= price.left - 8"/>
    <UILabel id="price" text="¥ 12.80" font="13" textColor="accent" right="-15" top="name"/>
    <UILabel id="text" text="那一年的冬天来得特别早" font="13" textColor="secondary" numberOfLines="2" left="name" right="-15" top="name.bottom + 6"/>
    <UIView backgroundColor="separator" left="name" right="0" bottom="0" height="0.5"/>
</UITableViewCell>)";

void makeCellFromFile(benchmark::State& state) {
    const QTemporaryDir folder;
    QFile file(folder.filePath("BookCell.xml"));
    if (!file.open(QIODevice::WriteOnly)) return state.SkipWithError("no place for the layout file");
    file.write(bookCell);
    // Closing flushes the markup to disk before anything looks for it.
    file.close();
    // The folder is deleted when the function returns, so the name can be looked up only while
    // this benchmark runs.
    LayoutFile::addFolder(folder.path());
    for (auto _ : state)
        benchmark::DoNotOptimize(UINib::view("BookCell"));
}
BENCHMARK(makeCellFromFile);
}
