#pragma once
#include "engine/base/Rect.h"
#include <optional>
#include <span>
#include <string>
#include <vector>

class GameCamera;

// The slow flight over a board behind menus, round and round on the board's own path. In the preview of a map it rises
// over the middle instead and drifts there.
class CameraFlight {
public:
    // Goes on when it is over the same map already, and begins by itself when the board is still on its way.
    void Start(GameCamera& camera, bool isPreview);
    void Step(GameCamera& camera);
    void Stop(GameCamera& camera);
    // Makes the picture smaller and moves it until all of this land is seen in a part of the window, given in pixels.
    void ShowIn(const Rect& place, std::span<const glm::vec3> land, GameCamera& camera) const;
    bool IsOn() const { return !_mapId.empty(); }

private:
    void TakePath(GameCamera& camera); // of the board that is shown by now
    void Drift(GameCamera& camera) const;
    void FollowPath(GameCamera& camera);

    std::string _mapId;     // that it is over
    bool _isWanted = false; // also while there is no board yet
    bool _isPreview = false;
    std::vector<glm::vec3> _path;
    std::size_t _next = 0;            // place on it
    std::optional<double> _riseBegan; // of a preview, at its first step
};
