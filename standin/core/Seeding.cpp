/*
 * Brings a world's tables and seeds up to what the registry declares, within one transaction.
 * Tables come first, because the seeds that have run are noted in one of them, `seeds`, which is
 * itself declared here.
 */
#include "standin/core/Registry.h"

namespace standin {
STANDIN_TABLE(seeds, "name TEXT PRIMARY KEY")
STANDIN_TABLE(counters, "name TEXT PRIMARY KEY, value INTEGER")

namespace {
// A table whose columns have changed keeps the rows that fit, with the columns that both forms have.
void makeTable(World& world, const QString& name, const QString& columns) {
    const QString creation = QString("CREATE TABLE %1 (%2)").arg(name, columns);
    // SQLite keeps the text of a table's creation, so a changed column list shows as a different
    // text.
    const QString known = world.text("SELECT sql FROM sqlite_master WHERE name = ?", {name});
    if (known == creation) return;
    if (known.isEmpty()) return void(world.run(creation));

    world.run("ALTER TABLE " + name + " RENAME TO older");
    world.run(creation);
    // Say the older form has id, name, age and the new one id, name, city: `common` becomes
    // [id],[name]. city gets its default, and age goes with the older table. One string names the
    // columns on both sides of the copy, so their order agrees.
    const QString common = world.text("SELECT group_concat('[' || name || ']') FROM pragma_table_info(?) "
                                      "WHERE name IN (SELECT name FROM pragma_table_info('older'))",
                                      {name});
    // OR IGNORE drops rows that break a constraint of the new form, such as duplicates under a new
    // UNIQUE.
    if (!common.isEmpty())
        world.run(QString("INSERT OR IGNORE INTO %1 (%2) SELECT %2 FROM older").arg(name, common));
    world.run("DROP TABLE older");
}

void sow(World& world, const QString& name, const QStringList& waiting) {
    if (world.has("SELECT 1 FROM seeds WHERE name = ?", {name})) return;
    const auto& seeds = Registry::shared().seeds;
    // `waiting` holds the seeds that led here. If a comes after b and b after a, sowing a leads to
    // b and back to a, which is then in `waiting`: the ring ends here and not in endless
    // recursion.
    if (!seeds.contains(name) || waiting.contains(name))
        qFatal("The seeds %s wait in vain for %s.", qPrintable(waiting.join(", ")), qPrintable(name));
    for (const QString& earlier : seeds[name].after)
        sow(world, earlier, waiting + QStringList{name});
    try {
        world.transaction([&] { seeds[name].run(world); });
    } catch (const Refusal& refusal) {
        fault("the seed " + name + " failed: " + refusal.message);
    }
    // Noted after the run, so a seed that failed isn't taken for done.
    world.insert("seeds", {{"name", name}});
}
}

void bringUpToDate(World& world) {
    const Registry& registry = Registry::shared();
    world.run("PRAGMA legacy_alter_table = ON"); // references stay with a table's name
    world.transaction([&] {
        for (const QString& name : registry.tables.keys())
            makeTable(world, name, registry.tables[name]);
        for (const QString& name : registry.seeds.keys())
            sow(world, name, {});
    });
}
}
