#pragma once
#include <glm/glm.hpp>
#include <vector>

using Ring = std::vector<glm::dvec2>; // closed: its first point isn't repeated

bool IsInside(const Ring& ring, glm::dvec2 point);

glm::dvec2 Turn(double angle); // the direction, from the x axis to the left

// Where on the way from one point to another a third one is passed closest, from 0 to 1.
double GetShare(glm::dvec2 point, glm::dvec2 from, glm::dvec2 to);
double GetDistance(glm::dvec2 point, glm::dvec2 from, glm::dvec2 to); // to the line between them

Ring GetBoat(glm::dvec2 stern, glm::dvec2 bow, double width); // its outline, counter-clockwise
