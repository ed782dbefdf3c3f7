/*
 * Holds the wishes as rows, each writing one basic symbol as a constant plus multiples of
 * non-basic symbols; those are 0, so a basic symbol's value is its row's constant. A new wish
 * brings symbols of its own for slack, error or mark. Pivots, which swap a basic symbol with a
 * non-basic one, then lower what the levels lack, strongest first. Changing a constant only shifts
 * rows; the next add, remove or solve repairs what fell below 0. Nothing here clears isSpoilt once
 * it is set.
 */
#include "platform/ui/constraints/Simplex.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {
constexpr double tiny = 1e-8;
// Limits the pivots in one run of minimize or restoreFeasibility; both return false when it is
// used up.
constexpr int endlessLoop = 10000;

bool isZero(double value) { return std::abs(value) < tiny; }

// The cells must be sorted by symbol. For an absent symbol this is the place to insert it.
template <typename Cells>
auto placeOf(Cells& cells, int symbol) {
    return std::lower_bound(cells.begin(), cells.end(), symbol,
                            [](const auto& cell, int wanted) { return cell.symbol < wanted; });
}
}

double Simplex::Row::factorOf(int symbol) const {
    auto cell = placeOf(cells, symbol);
    return cell != cells.end() && cell->symbol == symbol ? cell->factor : 0;
}

void Simplex::Row::add(int symbol, double factor) {
    auto cell = placeOf(cells, symbol);
    if (cell == cells.end() || cell->symbol != symbol) {
        if (!isZero(factor)) cells.insert(cell, {symbol, factor});
        return;
    }
    cell->factor += factor;
    if (isZero(cell->factor)) cells.erase(cell);
}

// Merges two sorted lists in one pass. The result is built in scratch and swapped in, so scratch
// must not be the cells of either row.
void Simplex::Row::add(const Row& other, double factor, std::vector<Cell>& scratch) {
    constant += factor * other.constant;
    scratch.clear();
    auto mine = cells.begin();
    for (const Cell& cell : other.cells) {
        while (mine != cells.end() && mine->symbol < cell.symbol)
            scratch.push_back(*mine++);
        double sum = factor * cell.factor;
        if (mine != cells.end() && mine->symbol == cell.symbol) sum += (mine++)->factor;
        if (!isZero(sum)) scratch.push_back({cell.symbol, sum});
    }
    scratch.insert(scratch.end(), mine, cells.end());
    cells.swap(scratch);
}

void Simplex::Row::erase(int symbol) {
    auto cell = placeOf(cells, symbol);
    if (cell != cells.end() && cell->symbol == symbol) cells.erase(cell);
}

// For e, 0 = 30 - 2e - s becomes e = 15 - 0.5s: e is dropped and the rest multiplied by -1 / -2.
// The symbol must have a factor in the row, or this divides by 0.
void Simplex::Row::solveFor(int symbol) {
    double factor = -1 / factorOf(symbol);
    erase(symbol);
    constant *= factor;
    for (Cell& cell : cells)
        cell.factor *= factor;
    basic = symbol;
}

void Simplex::Row::solveFor(int basic, int entering) {
    add(basic, -1);
    solveFor(entering);
}

void Simplex::Row::replace(int symbol, const Row& by, std::vector<Cell>& scratch) {
    auto cell = placeOf(cells, symbol);
    if (cell == cells.end() || cell->symbol != symbol) return;
    double factor = cell->factor;
    cells.erase(cell);
    add(by, factor, scratch);
}

// Numbers go upwards and are not reused after a remove, so size() only grows.
int Simplex::addSymbol(Kind kind) {
    symbols.push_back(kind);
    rowOf.push_back(-1);
    return symbols.size() - 1;
}

int Simplex::addVariable() { return addSymbol(Free); }

// After setConstant this holds only once solve has run, as rows may still be broken until then.
double Simplex::value(int variable) const {
    int row = rowOf[variable];
    return row < 0 ? 0 : rows[row].constant;
}

// Keeps the levels sorted: with 750 and 250 present, asking for 500 stops at 250 and inserts
// before it.
Simplex::Level& Simplex::level(float priority) {
    auto place = std::find_if(levels.begin(), levels.end(),
                              [priority](const Level& level) { return level.priority <= priority; });
    if (place == levels.end() || place->priority != priority) place = levels.insert(place, {priority, {}});
    return *place;
}

// An error counts towards its level's lack; a basic one through what it is made of.
void Simplex::want(int error, float priority, double factor) {
    Row& lack = level(priority).lack;
    if (rowOf[error] < 0)
        lack.add(error, factor);
    else
        lack.add(rows[rowOf[error]], factor, scratch);
}

Simplex::Wish Simplex::add(const std::vector<Term>& terms, double constant, Relation relation,
                           float priority) {
    // Pending changes are solved first, because the new row is built on the present constants.
    if (isSpoilt || (constantsChanged && !solve())) return none;

    Row row;
    row.constant = constant;
    // Basic variables are replaced by their rows, so the new row holds non-basic symbols only and
    // its constant is what the expression amounts to now.
    for (const Term& term : terms) {
        if (rowOf[term.variable] < 0)
            row.add(term.variable, term.factor);
        else
            row.add(rows[rowOf[term.variable]], term.factor, scratch);
    }

    Entry entry;
    entry.constant = constant;
    entry.priority = priority;
    bool isWish = priority < required;
    if (relation != Equal) {
        // For x <= 100 the row is x - 100 + slack - error = 0. At x = 70 the slack is 30; at x =
        // 130 the error is 30, and only the error costs anything.
        entry.markerFactor = relation == LessOrEqual ? 1 : -1;
        entry.marker = addSymbol(Slack);
        row.add(entry.marker, entry.markerFactor);
        if (isWish) {
            entry.other = addSymbol(Error);
            row.add(entry.other, -entry.markerFactor);
            want(entry.other, priority, 1);
        }
    } else if (isWish) {
        // The expression equals marker - other, so one error measures the excess and the other the
        // shortfall, and both cost the same.
        entry.markerFactor = -1;
        entry.marker = addSymbol(Error);
        entry.other = addSymbol(Error);
        row.add(entry.marker, -1);
        row.add(entry.other, 1);
        want(entry.marker, priority, 1);
        want(entry.other, priority, 1);
    } else {
        // A mark stays 0 and changes no value, but its factors show where the wish went into other
        // rows, which remove and setConstant rely on.
        entry.markerFactor = 1;
        entry.marker = addSymbol(Mark);
        row.add(entry.marker, 1);
    }

    // The row stands for 0, so its sign can be flipped. A constant of at least 0 gives the
    // subject, or the helper, a permitted starting value.
    if (row.constant < 0) {
        row.constant = -row.constant;
        for (Cell& cell : row.cells)
            cell.factor = -cell.factor;
    }

    int subject = subjectOf(row, entry);
    bool onlyMarks = std::all_of(row.cells.begin(), row.cells.end(),
                                 [this](const Cell& cell) { return symbols[cell.symbol] == Mark; });
    // Only marks left means that the required wishes already fix this expression. A remaining
    // constant is a contradiction; otherwise the wish is redundant, like a second x = 10, and its
    // own mark carries the row.
    if (subject < 0 && onlyMarks) {
        if (std::abs(row.constant) > 1e-5) {
            isSpoilt = true;
            return none;
        }
        row.constant = 0;
        subject = entry.marker;
    }
    if (subject >= 0)
        place(std::move(row), subject);
    else if (!addWithHelp(std::move(row))) {
        isSpoilt = true;
        return none;
    }

    isOptimal = false;
    if (freeEntries.empty()) {
        entries.push_back(entry);
        return entries.size() - 1;
    }
    Wish wish = freeEntries.back();
    freeEntries.pop_back();
    entries[wish] = entry;
    return wish;
}

// The symbol that can carry a new row without any other value moving.
int Simplex::subjectOf(const Row& row, const Entry& entry) const {
    for (const Cell& cell : row.cells) {
        if (symbols[cell.symbol] == Free) return cell.symbol;
    }
    // With a constant of at least 0, a negative factor makes the symbol's value at least 0 too: 30
    // + slack - error = 0 gives error = 30 + slack.
    for (int own : {entry.marker, entry.other}) {
        if (own >= 0 && symbols[own] != Mark && row.factorOf(own) < 0) return own;
    }
    return -1;
}

void Simplex::place(Row row, int basic) {
    row.solveFor(basic);
    replaceEverywhere(basic, row);
    rowOf[basic] = rows.size();
    rows.push_back(std::move(row));
}

void Simplex::eraseRow(int index) {
    rowOf[rows[index].basic] = -1;
    // The last row fills the gap, so row indexes taken before this call may no longer fit.
    if (index != int(rows.size()) - 1) {
        rows[index] = std::move(rows.back());
        rowOf[rows[index].basic] = index;
    }
    rows.pop_back();
}

void Simplex::replaceEverywhere(int symbol, const Row& by) {
    for (Row& row : rows)
        row.replace(symbol, by, scratch);
    for (Level& level : levels)
        level.lack.replace(symbol, by, scratch);
    if (helpGoal) helpGoal->replace(symbol, by, scratch);
}

// A helper symbol takes up what the row lacks, and is then driven down to 0.
bool Simplex::addWithHelp(Row row) {
    int helper = addSymbol(Slack);
    // The copy has the helper's value but is written in the other symbols, so lowering it lowers
    // the helper.
    Row goal = row;
    row.basic = helper;
    rowOf[helper] = rows.size();
    rows.push_back(std::move(row));

    // Lets replaceEverywhere keep the goal in step with each pivot; it points to a local and must
    // be reset before returning.
    helpGoal = &goal;
    bool finished = minimize(&goal);
    helpGoal = nullptr;
    if (!finished || std::abs(goal.constant) > 1e-5) return false;

    // The helper may have reached 0 and still be basic. It has to leave its row before it can be
    // erased; a row without cells says nothing more and goes.
    if (int index = rowOf[helper]; index >= 0) {
        const auto& cells = rows[index].cells;
        auto entering = std::find_if(cells.begin(), cells.end(),
                                     [this](const Cell& cell) { return symbols[cell.symbol] != Mark; });
        if (entering != cells.end())
            pivot(index, entering->symbol);
        else if (cells.empty())
            eraseRow(index);
        else
            pivot(index, cells.front().symbol);
    }
    // Erasing a non-basic symbol fixes it at 0, so the helper can't grow again and loosen the new
    // wish.
    for (Row& other : rows)
        other.erase(helper);
    for (Level& level : levels)
        level.lack.erase(helper);
    return true;
}

void Simplex::pivot(int rowIndex, int entering) {
    Row row = std::move(rows[rowIndex]);
    // Emptied so that replaceEverywhere passes over this slot while the row is outside.
    rows[rowIndex].cells.clear();
    rowOf[row.basic] = -1;
    row.solveFor(row.basic, entering);
    replaceEverywhere(entering, row);
    rowOf[entering] = rowIndex;
    rows[rowIndex] = std::move(row);
}

// Brings the goal, or without one the levels in turn, as low as they go.
bool Simplex::minimize(Row* goal) {
    for (int step = 0; step < endlessLoop; ++step) {
        int entering = worthEntering(goal);
        if (entering < 0) return true;
        int leaving = leavingRow(entering);
        if (leaving < 0) return false;
        pivot(leaving, entering);
    }
    return false;
}

// The first symbol whose growth makes a level better and no stronger one worse.
int Simplex::worthEntering(const Row* goal) const {
    if (goal) {
        // Non-basic symbols are at 0 and can only grow, so only a negative factor lowers the goal.
        // Taking the lowest number here, and among ties in leavingRow, is Bland's rule, which
        // keeps pivots that change no value from going in circles.
        for (const Cell& cell : goal->cells) {
            if (cell.factor < -tiny && symbols[cell.symbol] != Mark) return cell.symbol;
        }
        return -1;
    }
    for (size_t index = 0; index < levels.size(); ++index) {
        for (const Cell& cell : levels[index].lack.cells) {
            if (cell.factor >= -tiny || symbols[cell.symbol] == Mark) continue;
            // A symbol with -1 at level 250 but 1 at level 750 is skipped: its gain would cost the
            // stronger level.
            bool harmless =
                std::all_of(levels.begin(), levels.begin() + index, [&cell](const Level& stronger) {
                    return isZero(stronger.lack.factorOf(cell.symbol));
                });
            if (harmless) return cell.symbol;
        }
    }
    return -1;
}

// The row that reaches 0 first when the symbol grows.
int Simplex::leavingRow(int entering) const {
    double closest = std::numeric_limits<double>::max();
    int found = -1;
    for (size_t index = 0; index < rows.size(); ++index) {
        const Row& row = rows[index];
        // Free symbols may pass 0, so they set no limit.
        if (symbols[row.basic] == Free) continue;
        double factor = row.factorOf(entering);
        if (factor >= -tiny) continue;
        // In s = 30 - 2e, s reaches 0 when e has grown to 15. Pivoting on a row with a larger
        // distance would push this one below 0.
        double distance = -row.constant / factor;
        bool closer = distance < closest - tiny;
        if (closer || (distance <= closest + tiny && found >= 0 && row.basic < rows[found].basic)) {
            closest = std::min(closest, distance);
            found = index;
        }
    }
    return found;
}

void Simplex::remove(Wish wish) {
    Entry entry = entries[wish];
    freeEntries.push_back(wish);
    // rowToFree compares distances to 0, which only make sense once no row is broken.
    if (constantsChanged && !restoreFeasibility()) isSpoilt = true;

    // Takes the errors out of the lack while a basic one still has its row, since want needs that
    // row.
    if (entry.priority < required) {
        if (symbols[entry.marker] == Error) want(entry.marker, entry.priority, -1);
        if (entry.other >= 0) want(entry.other, entry.priority, -1);
    }
    if (rowOf[entry.marker] < 0) {
        int index = rowToFree(entry.marker);
        if (index >= 0) pivot(index, entry.marker);
    }
    // The second error goes along: its factors are the marker's with the opposite sign in each
    // row, so once the marker is basic it occurs only here.
    if (rowOf[entry.marker] >= 0) eraseRow(rowOf[entry.marker]);
    isOptimal = false;
}

// The row that can take in the marker of a wish that goes, with all others staying sound.
int Simplex::rowToFree(int marker) const {
    int shrinking = -1, growing = -1, free = -1;
    double closestShrinking = std::numeric_limits<double>::max(), closestGrowing = closestShrinking;
    for (size_t index = 0; index < rows.size(); ++index) {
        const Row& row = rows[index];
        double factor = row.factorOf(marker);
        if (factor == 0) continue;
        if (symbols[row.basic] == Free) {
            free = index;
        } else if (factor < 0) {
            double distance = -row.constant / factor;
            if (distance < closestShrinking) closestShrinking = distance, shrinking = index;
        } else {
            double distance = row.constant / factor;
            if (distance < closestGrowing) closestGrowing = distance, growing = index;
        }
    }
    // The closest row reaches 0 first, which keeps the others at 0 or above. A free row is the
    // last resort: its variable becomes non-basic and falls back to 0, as x does when its only
    // wish goes.
    return shrinking >= 0 ? shrinking : growing >= 0 ? growing : free;
}

void Simplex::setConstant(Wish wish, double constant) {
    Entry& entry = entries[wish];
    if (entry.constant == constant) return;
    // restoreFeasibility starts from an optimal solution and keeps it optimal, so pending
    // minimizing has to come before the constants move.
    if (!isOptimal) {
        minimize(nullptr);
        isOptimal = true;
    }

    // Changing the constant equals moving the marker. For x <= 100 with x at 70 the slack is 30;
    // going from -100 to -120 gives a shift of -20 and a slack of 50.
    double shift = (constant - entry.constant) / entry.markerFactor;
    entry.constant = constant;
    constantsChanged = true;
    if (rowOf[entry.marker] >= 0) {
        rows[rowOf[entry.marker]].constant -= shift;
        return;
    }
    // The levels' constants are left alone, since choosing pivots reads only their factors.
    for (Row& row : rows)
        row.constant += row.factorOf(entry.marker) * shift;
}

bool Simplex::solve() {
    if (constantsChanged && !restoreFeasibility()) isSpoilt = true;
    // Changed constants alone leave isOptimal set, as the repair keeps the solution optimal.
    if (isSpoilt || isOptimal) return !isSpoilt;
    isOptimal = true;
    return minimize(nullptr);
}

// Changed constants may have pushed symbols below 0; they leave, at the least cost.
bool Simplex::restoreFeasibility() {
    constantsChanged = false;
    for (int step = 0; step < endlessLoop; ++step) {
        auto broken = std::find_if(rows.begin(), rows.end(), [this](const Row& row) {
            return symbols[row.basic] != Free && symbols[row.basic] != Mark && row.constant < -tiny;
        });
        if (broken == rows.end()) {
            // Basic marks are checked only at the end. If x = 10 is wished twice and one becomes
            // 12, a mark is left at 2 or -2 and this fails; changing both before solving passes.
            return std::none_of(rows.begin(), rows.end(), [this](const Row& row) {
                return symbols[row.basic] == Mark && std::abs(row.constant) > 1e-5;
            });
        }
        int entering = cheapestEntering(*broken);
        // Nothing can raise the broken row, so the required wishes contradict each other.
        if (entering < 0) return false;
        pivot(broken - rows.begin(), entering);
    }
    return false;
}

int Simplex::cheapestEntering(const Row& row) const {
    int found = -1;
    double foundFactor = 0;
    for (const Cell& cell : row.cells) {
        // Only a positive factor lifts the broken row when the symbol grows.
        if (cell.factor <= tiny || symbols[cell.symbol] == Mark) continue;
        if (found >= 0 && !cheaper(cell.symbol, cell.factor, found, foundFactor)) continue;
        found = cell.symbol;
        foundFactor = cell.factor;
    }
    return found;
}

bool Simplex::cheaper(int symbol, double factor, int than, double thanFactor) const {
    for (const Level& level : levels) {
        // Compares the cost per unit of repair, strongest level first: a cost of 1 at factor 2 is
        // 0.5 and beats 0.75 at factor 1. Taking the lowest ratio keeps the lack factors from
        // turning negative.
        double difference = level.lack.factorOf(symbol) / factor - level.lack.factorOf(than) / thanFactor;
        if (!isZero(difference)) return difference < 0;
    }
    return false;
}
