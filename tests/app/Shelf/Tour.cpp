#include "tests/app/support/Tour.h"

#include "tests/app/Shelf/ShelfTab.h"

TOUR_STOP_F(ShelfTab, BookShelfNewViewController) {
    longPress("唐诗三百首");
    draw("question");
    tap("移出");
    draw("empty");
    for (const auto& [name, progress] :
         {std::pair{"红楼梦", 1.0}, {"三国演义", 0.87}, {"老残游记", 0.42}, {"二十年目睹之怪现状", 0.0}}) {
        const auto book = imported(QString(name) + ".txt");
        book->readProgress = progress;
        ZQShelfInterface::updateLocalEBook(*book);
    }
    page().reloadBooks();
    draw();
    tap("编辑");
    draw("editing");
}
