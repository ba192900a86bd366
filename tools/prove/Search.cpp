#include "Search.h"

#include <sys/mman.h>

#include <algorithm>
#include <cstdio>
#include <limits>
#include <optional>
#include <stdexcept>
#include <unordered_map>
#include <unordered_set>

#include "Copies.h"
#include "core/Text.h"

namespace Orvanta {

namespace {

// Controls the copies. After each moment, only the best ones go on, and of these only some from each region.
class Search {
public:
    Search(const std::string& map, bool withCoins, size_t width) : _width(width) {
        StartCopies(map, withCoins, _board);
    }
    ~Search() { munmap(&_board, sizeof(Board)); }

    std::optional<Run> Find() {
        for (int moment = 0; !_tried.empty() && moment < _lastProgress + Patience; ++moment) {
            HearReports(moment);
            if (!_tried.empty() && _tried[0].Self->IsAtGoal) {
                Run run = RunTo(_tried[0].Number);
                for (const Try& each : _tried) Tell(each, nullptr);
                return run;
            }
            GoOn(_board.Copies[moment % 2]);
        }
        for (const Try& each : _tried) Tell(each, nullptr);
        return std::nullopt;
    }
    Vector2 Farthest() const { return _farthest; }

private:
    static constexpr int Patience = 60;  // the search ends after this many moments without progress
    // Without this limit, all copies could follow the same run into a fatal fall.
    static constexpr int MostInRegion = 3;

    struct Try {
        Copy* Self;
        int Number;  // index in _all
        float Score = 0;
    };
    struct Choice {
        int Before;  // index of the previous choice in _all
        int Choice;
    };

    // Waits for the reports of all copies, and sorts the copies from best to worst.
    void HearReports(int moment) {
        for (size_t i = 0; i < _tried.size(); ++i)
            if (!WaitFor(_board.Reports))
                throw std::runtime_error("a process of the search has ended unexpectedly");
        std::erase_if(_tried, [](const Try& each) { return !each.Self->IsMade; });
        for (Try& each : _tried) {
            const Copy& copy = *each.Self;
            each.Score = ScoreOf(copy);
            if (copy.IsOut || copy.Left > _least - 0.5f) continue;
            _least = copy.Left;
            _farthest = copy.At;
            _lastProgress = moment;
            std::fprintf(stderr, "\r%5.0f cells left ", copy.Left);
        }
        std::ranges::stable_sort(_tried, {}, &Try::Score);
    }

    // Lower scores are better. Regions that have been visited often get worse, because the search is probably
    // stuck there.
    float ScoreOf(const Copy& copy) {
        if (copy.IsAtGoal) return -1;
        if (copy.IsOut) return std::numeric_limits<float>::infinity();
        return copy.Left + 0.3f * float(_visits[copy.Region]);
    }

    void GoOn(Copy* free) {
        std::vector<Try> next;
        std::unordered_set<uint64_t> situations;
        std::unordered_map<uint64_t, int> crowds;
        for (const Try& each : _tried) {
            const bool goesOn = !each.Self->IsOut && situations.size() < _width &&
                                crowds[each.Self->Region] < MostInRegion &&
                                situations.insert(each.Self->Situation).second;
            if (goesOn) {
                ++_visits[each.Self->Region];
                ++crowds[each.Self->Region];
                for (int choice = 0; choice < ChoiceCount; ++choice) {
                    next.push_back({free + choice, int(_all.size())});
                    _all.push_back({each.Number, choice});
                }
            }
            Tell(each, goesOn ? free : nullptr);
            if (goesOn) free += ChoiceCount;
        }
        _tried = std::move(next);
    }

    static void Tell(const Try& each, Copy* next) {
        each.Self->Next = next;
        sem_post(&each.Self->IsTold);
    }

    Run RunTo(int last) const {
        Run run;
        for (int i = last; i > 0; i = _all[size_t(i)].Before) run.push_back(Choices[_all[size_t(i)].Choice]);
        std::ranges::reverse(run);
        return run;
    }

    const size_t _width;  // maximum number of copies that go on after each moment
    Board& _board = Board::New();
    std::vector<Choice> _all{{}};
    std::vector<Try> _tried{{&_board.First, 0}};
    std::unordered_map<uint64_t, int> _visits;
    // The shortest remaining distance so far, in cells.
    float _least = std::numeric_limits<float>::infinity();
    Vector2 _farthest;
    int _lastProgress = 0;
};

}  // namespace

Run FindRun(const std::string& map, bool withCoins) {
    Vector2 farthest;
    for (const size_t width : {size_t(12), MostGoOn}) {
        Search search(map, withCoins, width);
        if (const std::optional<Run> run = search.Find()) return *run;
        farthest = search.Farthest();
    }
    throw std::runtime_error(Format("no run was found; the search got as far as {0}", farthest));
}

}  // namespace Orvanta
