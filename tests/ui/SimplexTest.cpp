/*
 * Checks a solver whose wishes each compare a sum of factor times variable, plus a constant, with
 * 0. Values are read only after solve, which runs again after a constant changes or a wish is
 * removed. Small cases have answers worked out by hand; the random one compares a long-lived
 * solver with a fresh one.
 */
#include "platform/ui/constraints/Simplex.h"

#include <gtest/gtest.h>

#include <random>

TEST(Simplex, ServesStrongerWishesFirst) {
    Simplex solver;
    const int x = solver.addVariable();
    solver.add({{x, 1}}, -100, Simplex::LessOrEqual, Simplex::required);
    // As a weighted sum, going from 100 down to 20 would cost 250 a point and gain 249 + 249 =
    // 498, so x would end at 20. Priorities must rank instead: the wish for 500 pulls x up to the
    // required limit of 100.
    solver.add({{x, 1}}, -500, Simplex::Equal, 250);
    solver.add({{x, 1}}, -20, Simplex::Equal, 249);
    solver.add({{x, 1}}, -10, Simplex::Equal, 249);
    ASSERT_TRUE(solver.solve());
    EXPECT_NEAR(solver.value(x), 100, 1e-6) << "two weak wishes must not outweigh a stronger one";
}

TEST(Simplex, FollowsConstantsAndRemovals) {
    Simplex solver;
    const int left = solver.addVariable(), width = solver.addVariable(), whole = solver.addVariable();
    const auto size = solver.add({{whole, 1}}, -300, Simplex::Equal, Simplex::required);
    solver.add({{left, 1}}, -16, Simplex::Equal, Simplex::required);
    // Says left + width - whole + 16 = 0, so width is 300 - 16 - 16 = 268, and 168 once whole is
    // 200. The weaker wish for 50 decides only after this one is removed.
    const auto end = solver.add({{left, 1}, {width, 1}, {whole, -1}}, 16, Simplex::Equal, Simplex::required);
    solver.add({{width, 1}}, -50, Simplex::Equal, 250);
    ASSERT_TRUE(solver.solve());
    EXPECT_NEAR(solver.value(width), 268, 1e-6);

    solver.setConstant(size, -200);
    ASSERT_TRUE(solver.solve());
    EXPECT_NEAR(solver.value(width), 168, 1e-6);

    solver.remove(end);
    ASSERT_TRUE(solver.solve());
    EXPECT_NEAR(solver.value(width), 50, 1e-6);
}

TEST(Simplex, RefusesContradictions) {
    Simplex solver;
    const int x = solver.addVariable(), y = solver.addVariable();
    EXPECT_NE(solver.add({{x, 1}, {y, -1}}, 0, Simplex::GreaterOrEqual, Simplex::required), Simplex::none);
    EXPECT_NE(solver.add({{y, 1}}, -10, Simplex::Equal, Simplex::required), Simplex::none);
    // x >= y and y = 10 rule out x <= 5, and add itself reports that by returning none, before any
    // solve.
    EXPECT_EQ(solver.add({{x, 1}}, -5, Simplex::LessOrEqual, Simplex::required), Simplex::none);
}

// Wishes that come, go and change at random must leave the same quality of solution as solving from scratch.
TEST(Simplex, StaysExactThroughManyChanges) {
    std::mt19937 random(7);
    const auto pick = [&random](int low, int high) {
        return std::uniform_int_distribution<int>(low, high)(random);
    };
    struct Kept {
        std::vector<Simplex::Term> terms;
        double constant;
        Simplex::Relation relation;
        float priority;
        Simplex::Wish wish;
    };
    constexpr int variables = 12;
    Simplex solver;
    // The returned numbers are dropped: the wishes below name variables 0 to 11 directly, which
    // relies on addVariable counting up from 0.
    for (int index = 0; index < variables; ++index)
        solver.addVariable();
    std::vector<Kept> kept;

    // Adds up by how much the wishes of one priority are missed: with x - 100 <= 0, x = 130 counts
    // 30 and x = 70 counts 0. These sums are compared rather than the values, because different
    // solutions can be equally good.
    const auto lackOf = [&kept](const Simplex& solved, float priority) {
        double lack = 0;
        for (const Kept& wish : kept) {
            if (wish.priority != priority) continue;
            double sum = wish.constant;
            for (const Simplex::Term& term : wish.terms)
                sum += term.factor * solved.value(term.variable);
            if (wish.relation == Simplex::LessOrEqual) sum = std::max(0.0, sum);
            if (wish.relation == Simplex::GreaterOrEqual) sum = std::max(0.0, -sum);
            lack += std::abs(sum);
        }
        return lack;
    };

    for (int step = 0; step < 2000; ++step) {
        // Below 8 wishes it only adds. Later a removal needs more than 20 kept wishes; otherwise
        // action 1 changes a constant, as 2 and 3 do.
        const int action = kept.size() < 8 ? 0 : pick(0, 3);
        if (action == 0) {
            Kept wish{{{pick(0, variables - 1), 1}},
                      double(-pick(0, 300)),
                      Simplex::Relation(pick(0, 2)),
                      pick(0, 1) ? 750.f : 250.f,
                      Simplex::none};
            if (pick(0, 2)) {
                // A shift of 1 to 11 modulo 12 never lands on the same variable.
                const int other = (wish.terms[0].variable + pick(1, variables - 1)) % variables;
                wish.terms.push_back({other, pick(0, 3) ? -1.0 : 0.5});
            }
            wish.wish = solver.add(wish.terms, wish.constant, wish.relation, wish.priority);
            ASSERT_NE(wish.wish, Simplex::none);
            kept.push_back(wish);
        } else if (action == 1 && kept.size() > 20) {
            const int index = pick(0, kept.size() - 1);
            solver.remove(kept[index].wish);
            kept.erase(kept.begin() + index);
        } else {
            Kept& wish = kept[pick(0, kept.size() - 1)];
            wish.constant = -pick(0, 300);
            solver.setConstant(wish.wish, wish.constant);
        }
        ASSERT_TRUE(solver.solve()) << "step " << step;
        if (step % 50) continue;

        Simplex fresh;
        for (int index = 0; index < variables; ++index)
            fresh.addVariable();
        for (const Kept& wish : kept)
            fresh.add(wish.terms, wish.constant, wish.relation, wish.priority);
        ASSERT_TRUE(fresh.solve());
        ASSERT_NEAR(lackOf(solver, 750), lackOf(fresh, 750), 1e-3) << "step " << step;
        ASSERT_NEAR(lackOf(solver, 250), lackOf(fresh, 250), 1e-3) << "step " << step;
    }
}
