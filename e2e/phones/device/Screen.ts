import { lenient } from '../native/lenient';
import type { AppProcess } from './AppProcess';
import type { Device } from './Device';

/** A view that React has created on the phone. Its styles are among the props. */
export interface NativeView {
  tag: number;
  type: string;
  props: Readonly<Record<string, unknown>>;
  children: NativeView[];
  /** React's own object, by which it finds the target of an event. */
  handle: unknown;
}

/** A view, followed by all its parents. */
export type ViewLine = [NativeView, ...NativeView[]];
type Props = NativeView['props'];

export const screenSize = { width: 393, height: 852 };
export const screenInsets = { top: 24, right: 0, bottom: 24, left: 0 };

/** There is no layout, so every view has this position and size. */
const box = [0, 0, 100, 48] as const;
const measuring = {
  measure: (_: NativeView, tell: (...sizes: number[]) => void) => tell(...box, 0, 0),
  measureInWindow: (_: NativeView, tell: (...sizes: number[]) => void) => tell(...box),
  measureLayout: (_: NativeView, _from: NativeView, _fail: unknown, tell: (...sizes: number[]) => void) =>
    tell(...box),
};

/** Style values that only a browser supports. */
const refusedStyles: Props = { outlineStyle: 'none', position: 'fixed' };

/** The native half of React Native's renderer. */
export class Screen {
  private roots: NativeView[] = [];
  private readonly lines = new Map<number, ViewLine>();
  private readonly laidOut = new Set<number>();
  private toReact?: (handle: unknown, name: string, event: object) => void;
  /** Called after each change of the views. */
  onShown = () => {};
  private touches = 0;
  private changes = 0;

  constructor(
    private readonly app: AppProcess,
    private readonly device: Device,
  ) {}

  readonly uiManager = lenient({
    ...measuring,
    createNode: (
      tag: number,
      type: string,
      _root: number,
      props: Props | null,
      handle: unknown,
    ): NativeView => ({ tag, type, props: props ?? {}, handle, children: [] }),
    cloneNode: (view: NativeView) => clone(view, view.children),
    cloneNodeWithNewChildren: (view: NativeView, children?: NativeView[]) => clone(view, children ?? []),
    cloneNodeWithNewProps: (view: NativeView, props: Props) => clone(view, view.children, props),
    cloneNodeWithNewChildrenAndProps: (view: NativeView, ...rest: [Props] | [NativeView[], Props]) =>
      rest.length === 1 ? clone(view, [], rest[0]) : clone(view, ...rest),
    createChildSet: () => [],
    appendChild: (parent: NativeView, child: NativeView) => parent.children.push(child),
    appendChildToSet: (set: NativeView[], child: NativeView) => set.push(child),
    completeRoot: (_root: number, views: NativeView[]) => this.show(views),
    registerEventHandler: (handler: Screen['toReact']) => {
      this.toReact = handler;
    },
    findShadowNodeByTag_DEPRECATED: (tag: number) => this.lines.get(tag)?.[0] ?? null,
    unstable_DiscreteEventPriority: 2,
    unstable_ContinuousEventPriority: 8,
    unstable_DefaultEventPriority: 32,
    unstable_IdleEventPriority: 268435456,
    unstable_getCurrentEventPriority: () => 32,
  });

  readonly dom = lenient({
    ...measuring,
    linkRootNode: () => ({}),
    isConnected: () => true,
    getBoundingClientRect: () => [...box],
    getChildNodes: () => [],
    getTextContent: textOf,
    getParentNode: ({ tag }: NativeView) => this.lines.get(tag)?.[1]?.handle ?? null,
  });

  /** The topmost view with this test id or text. */
  find(name: string | RegExp): ViewLine | undefined {
    const fits = (text: unknown) =>
      typeof text === 'string' && (typeof name === 'string' ? text.trim() === name : name.test(text));
    return this.shown().findLast(
      ([view]) => fits(view.props.testID) || (view.type === 'RCTText' && fits(textOf(view))),
    );
  }

  /** The visible texts, for the message of a failed test. */
  describe(): string {
    return this.shown()
      .flatMap(([view]) =>
        view.type === 'RCTText' ? textOf(view) : view.props.testID ? `#${view.props.testID}` : [],
      )
      .join(' | ');
  }

  /** Each tap is at another position, so that two never count as a double tap. */
  tap(view: NativeView): void {
    const pageY = (++this.touches % 4) * 200;
    const touch = {
      identifier: 0,
      target: view.tag,
      pageX: 10,
      pageY,
      locationX: 10,
      locationY: 10,
      timestamp: this.app.now(),
    };
    this.send(view, 'topTouchStart', { ...touch, touches: [touch], changedTouches: [touch] });
    this.send(view, 'topTouchEnd', { ...touch, touches: [], changedTouches: [touch] });
  }

  /** Types into the view, or into the field that it contains. */
  type(view: NativeView, text: string): void {
    const [field] = [...linesOf([view])].find(([{ type }]) => type.includes('TextInput')) ?? [];
    if (!field) throw new Error(`There is no field in ${view.props.testID}`);
    this.send(field, 'topFocus', {});
    this.send(field, 'topChange', { text, eventCount: ++this.changes });
  }

  send(view: NativeView, name: string, event: object): void {
    this.app.run(() => this.toReact?.(view.handle, name, { target: view.tag, ...event }));
  }

  shown(): ViewLine[] {
    return [...linesOf(this.roots, [], isHidden)];
  }

  private show(views: NativeView[]): void {
    this.roots = views;
    this.lines.clear();
    for (const line of linesOf(views)) {
      const [view] = line;
      this.lines.set(view.tag, line);
      this.check(line);
      if (!view.props.onLayout || this.laidOut.has(view.tag)) continue;
      this.laidOut.add(view.tag);
      this.app.after(
        0,
        () => this.lines.has(view.tag) && this.send(view, 'topLayout', { layout: layoutOf(view) }),
      );
    }
    this.onShown();
  }

  private check([{ type, props }, parent]: ViewLine): void {
    if (type === 'RCTRawText' && !parent?.type.includes('Text')) {
      this.app.reportFault(`"${props.text}" stands in ${parent?.type}, outside any text`);
    }
    for (const name in refusedStyles) {
      if (props[name] === refusedStyles[name])
        this.app.reportFault(`A phone has no ${name} "${props[name]}"`);
    }
    if (type !== 'RCTImageView') return;
    for (const { uri = '' } of props.source as { uri?: string }[]) {
      if (/^file:(?!\/\/\/app\/)/.test(uri) && !this.device.hasFile(uri))
        this.app.reportFault(`There is no picture ${uri}`);
    }
  }
}

function clone(view: NativeView, children: NativeView[], props?: Props): NativeView {
  return { ...view, children: [...children], props: props ? { ...view.props, ...props } : view.props };
}

/** Like `MLRNMapView.kt` of MapLibre: markers wait for the style, and an address alone may never lead to one. */
const isEmptyMap = ({ type, props }: NativeView) =>
  type === 'MLRNAndroidTextureMapView' && !String(props.mapStyle).startsWith('{');

function* linesOf(
  views: NativeView[],
  around: NativeView[] = [],
  skips?: typeof isHidden,
): Generator<ViewLine> {
  for (const view of views) {
    if (skips?.(view)) continue;
    const line: ViewLine = [view, ...around];
    yield line;
    if (!isEmptyMap(view)) yield* linesOf(view.children, line, skips);
  }
}

function textOf({ type, props, children }: NativeView): string {
  return type === 'RCTRawText' ? String(props.text) : children.map(textOf).join('');
}

/** Whether the view is a page behind another one, or below a dialog. */
function isHidden({ props }: NativeView): boolean {
  const isCovered = props.importantForAccessibility === 'no-hide-descendants' && Boolean(props.flex);
  return isCovered || props.display === 'none' || props.activityState === 0;
}

/** Views that stretch are as large as the screen, and all others as high as a row. */
function layoutOf({ type, props: { width, height, flex } }: NativeView) {
  const stretches = flex || type.includes('Scroll');
  return {
    x: 0,
    y: 0,
    width: typeof width === 'number' ? width : screenSize.width,
    height: typeof height === 'number' ? height : stretches ? screenSize.height : box[3],
  };
}
