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
        StartCopies(map, withCoins, _shared);
    }
    ~Search() { munmap(&_shared, sizeof(SharedState)); }

    std::optional<Run> Find() {
        for (int moment = 0; !_candidates.empty() && moment < _lastProgress + MaxMomentsWithoutProgress;
             ++moment) {
            CollectReports(moment);
            if (!_candidates.empty() && _candidates[0].Self->IsAtGoal) {
                Run run = RunTo(_candidates[0].HistoryIndex);
                for (const Candidate& candidate : _candidates) SendDecision(candidate, nullptr);
                return run;
            }
            ContinueBestCandidates(_shared.Copies[moment % 2]);
        }
        for (const Candidate& candidate : _candidates) SendDecision(candidate, nullptr);
        return std::nullopt;
    }
    Vector2 Farthest() const { return _farthest; }

private:
    static constexpr int MaxMomentsWithoutProgress = 60;
    // Without this limit, all copies could follow the same run into a fatal fall.
    static constexpr int MaxCopiesPerRegion = 3;

    struct Candidate {
        Copy* Self;
        int HistoryIndex;  // index in _history
        float Score = 0;
    };
    struct Choice {
        int Previous;  // index of the previous choice in _history
        int Choice;
    };

    // Waits for the reports of all copies, and sorts the copies from best to worst.
    void CollectReports(int moment) {
        for (size_t i = 0; i < _candidates.size(); ++i)
            if (!WaitFor(_shared.Reports))
                throw std::runtime_error("a process of the search has ended unexpectedly");
        std::erase_if(_candidates, [](const Candidate& candidate) { return !candidate.Self->Exists; });
        for (Candidate& candidate : _candidates) {
            const Copy& copy = *candidate.Self;
            candidate.Score = ScoreOf(copy);
            if (copy.IsOut || copy.RemainingDistance > _shortestDistance - 0.5f) continue;
            _shortestDistance = copy.RemainingDistance;
            _farthest = copy.Position;
            _lastProgress = moment;
            std::fprintf(stderr, "\r%5.0f cells left ", copy.RemainingDistance);
        }
        std::ranges::stable_sort(_candidates, {}, &Candidate::Score);
    }

    // Lower scores are better. Regions that have been visited often get worse, because the search is probably
    // stuck there.
    float ScoreOf(const Copy& copy) {
        if (copy.IsAtGoal) return -1;
        if (copy.IsOut) return std::numeric_limits<float>::infinity();
        return copy.RemainingDistance + 0.3f * float(_visits[copy.Region]);
    }

    void ContinueBestCandidates(Copy* freeCopies) {
        std::vector<Candidate> next;
        std::unordered_set<uint64_t> situations;
        std::unordered_map<uint64_t, int> copiesByRegion;
        for (const Candidate& candidate : _candidates) {
            const bool goesOn = !candidate.Self->IsOut && situations.size() < _width &&
                                copiesByRegion[candidate.Self->Region] < MaxCopiesPerRegion &&
                                situations.insert(candidate.Self->Situation).second;
            if (goesOn) {
                ++_visits[candidate.Self->Region];
                ++copiesByRegion[candidate.Self->Region];
                for (int choice = 0; choice < ChoiceCount; ++choice) {
                    next.push_back({freeCopies + choice, int(_history.size())});
                    _history.push_back({candidate.HistoryIndex, choice});
                }
            }
            SendDecision(candidate, goesOn ? freeCopies : nullptr);
            if (goesOn) freeCopies += ChoiceCount;
        }
        _candidates = std::move(next);
    }

    static void SendDecision(const Candidate& candidate, Copy* next) {
        candidate.Self->Successors = next;
        sem_post(&candidate.Self->Decision);
    }

    Run RunTo(int last) const {
        Run run;
        for (int i = last; i > 0; i = _history[size_t(i)].Previous)
            run.push_back(Choices[_history[size_t(i)].Choice]);
        std::ranges::reverse(run);
        return run;
    }

    const size_t _width;  // maximum number of copies that go on after each moment
    SharedState& _shared = SharedState::New();
    std::vector<Choice> _history{{}};
    std::vector<Candidate> _candidates{{&_shared.First, 0}};
    std::unordered_map<uint64_t, int> _visits;
    // The shortest remaining distance so far, in cells.
    float _shortestDistance = std::numeric_limits<float>::infinity();
    Vector2 _farthest;
    int _lastProgress = 0;
};

}  // namespace

Run FindRun(const std::string& map, bool withCoins) {
    Vector2 farthest;
    for (const size_t width : {size_t(12), MaxSearchWidth}) {
        Search search(map, withCoins, width);
        if (const std::optional<Run> run = search.Find()) return *run;
        farthest = search.Farthest();
    }
    throw std::runtime_error(Format("no run was found; the search got as far as {0}", farthest));
}

}  // namespace Orvanta
