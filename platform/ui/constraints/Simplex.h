#pragma once

#include <vector>

// Finds values for variables under linear wishes of different strength, and mends the solution when wishes
// come, go or change their constants (the simplex method known as Cassowary). Stronger wishes are served
// first, entirely: no number of weaker ones outweighs them.
class Simplex {
public:
    struct Term {
        int variable;
        double factor;
    };
    enum Relation { LessOrEqual, Equal, GreaterOrEqual };
    using Wish = int;
    static constexpr Wish none = -1;
    static constexpr float required = 1000;

    int addVariable(); // any number, 0 until a wish says otherwise
    double value(int variable) const;

    // The sum of the terms and the constant stands in the relation to 0.
    // A required wish that contradicts others is refused; the solver is then spoilt and has to be filled
    // anew.
    Wish add(const std::vector<Term>& terms, double constant, Relation relation, float priority);
    void remove(Wish wish);
    void setConstant(Wish wish, double constant);

    // False when changed constants make required wishes contradict each other: fill the solver anew.
    bool solve();

    int size() const { return symbols.size(); }

private:
    // Slacks and errors are never below 0, marks are always 0, and free symbols can be anything.
    enum Kind : char { Free, Slack, Error, Mark };

    struct Cell {
        int symbol;
        double factor;
    };
    // A basic symbol's value: the constant and multiples of other symbols.
    struct Row {
        int basic = -1;
        double constant = 0;
        std::vector<Cell> cells; // by symbol

        double factorOf(int symbol) const;
        void add(int symbol, double factor);
        void add(const Row& other, double factor, std::vector<Cell>& scratch);
        void erase(int symbol);
        void solveFor(int symbol);              // of 0 = row
        void solveFor(int basic, int entering); // of basic = row
        void replace(int symbol, const Row& by, std::vector<Cell>& scratch);
    };
    // What the wishes of one priority still lack.
    struct Level {
        float priority;
        Row lack;
    };
    struct Entry {
        int marker = -1;
        int other = -1; // a second error
        double markerFactor = 0;
        double constant = 0;
        float priority = 0;
    };

    int addSymbol(Kind kind);
    Level& level(float priority);
    void want(int error, float priority, double factor);
    int subjectOf(const Row& row, const Entry& entry) const;
    bool addWithHelp(Row row);
    void place(Row row, int basic);
    void eraseRow(int index);
    void replaceEverywhere(int symbol, const Row& by);
    bool minimize(Row* goal);
    int worthEntering(const Row* goal) const;
    int leavingRow(int entering) const;
    int rowToFree(int marker) const;
    bool restoreFeasibility();
    int cheapestEntering(const Row& row) const;
    bool cheaper(int symbol, double factor, int than, double thanFactor) const;
    void pivot(int rowIndex, int entering);

    std::vector<Kind> symbols;
    std::vector<int> rowOf; // for each symbol, -1 when it is not basic
    std::vector<Row> rows;
    std::vector<Level> levels; // strongest first
    std::vector<Entry> entries;
    std::vector<int> freeEntries;
    std::vector<Cell> scratch;
    Row* helpGoal = nullptr;
    bool isOptimal = true;
    bool constantsChanged = false;
    bool isSpoilt = false;
};
