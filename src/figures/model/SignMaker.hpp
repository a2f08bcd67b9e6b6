#pragma once

#include <memory>
#include <string>

class SpaceMesh;

/// What is seen on somebody who is helped or cursed, in "signs/": flat pictures about 1 in size, which face forwards
/// and backwards, with an ink line around them. They have colours of their own, whoever casts them, so that each can be
/// told from the others at a glance. Nothing for another name.
///
/// - "sun": strength. Its rays turn.
/// - "leaves": health, a wreath that is open above.
/// - "shield": holds on.
/// - "arrows": what grows, on both sides of a body.
/// - "spiral": a curse. It winds inwards.
/// - "chain": a ring of links that lies around a body.
/// - "stars", "bubbles", "flames", "shards" and "drops": go round whoever is stunned, poisoned, burnt, frozen or
/// bleeds.
std::shared_ptr<const SpaceMesh> MakeSign(const std::string& name);
