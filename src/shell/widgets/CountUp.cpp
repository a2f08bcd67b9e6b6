#include "shell/widgets/CountUp.hpp"

#include "engine/core/FrameClock.hpp"

void CountUp::Play(std::int32_t min, std::int32_t max, Callback onFinish) {
    Stop(min);
    nowCoroutine = StartCoroutine(Count(min, max, std::move(onFinish)));
}

void CountUp::Stop(std::int32_t value) {
    StopCoroutine(nowCoroutine);
    numberSprite->StopAllCoroutines();
    numberSprite->isAnimation = numberSprite->isSimpleAnimation = false;
    numberSprite->SetValue(value);
}

Routine CountUp::Count(std::int32_t min, std::int32_t max, Callback onFinish) {
    numberSprite->isAnimation = numberSprite->isSimpleAnimation = isAnimation;
    for (float rest = countTime; rest > 0 && min != max; rest -= Clock().DeltaTime()) {
        const double part = curve.Evaluate(1 - rest / countTime);
        numberSprite->SetValue(static_cast<std::int32_t>(part * max + (1 - part) * min));
        do
            co_yield NextFrame;
        while (numberSprite->IsAnimating());
    }
    numberSprite->isAnimation = numberSprite->isSimpleAnimation = false;
    numberSprite->SetValue(max);
    onFinish();
}
